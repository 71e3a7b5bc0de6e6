#include "game/online/web_records.h"

#include "engine/core/enum_names.h"
#include "engine/core/goods_type.h"
#include "engine/rules/game_define.h"
#include "game/online/web_log.h"
#include "platform/storage/json.h"

namespace game {

using engine::GameDefine::timeLimitItemIdOffset;
using engine::GameEnum::GoodsType;

namespace {

constexpr int unlimitedLives = timeLimitItemIdOffset + int(GoodsType::pointLife);

std::string text(std::string_view value) { return std::string(value); }
std::string text(int value) { return std::to_string(value); }

WebRecords::Json record(std::string_view message, std::string_view type, int level) {
    return {{"message", text(message)}, {"type", text(type)}, {"level", text(level)}};
}

// "item1" to "itemN".
template <class List>
void addNumbered(WebRecords::Json& record, std::string_view name, const List& values) {
    int number = 0;
    for (const std::string& value : values) record[text(name) + text(++number)] = value;
}

}  // namespace

namespace WebRecords {

Json login(engine::GameEnum::ReportKind kind, int level, int guestid, bool isFbLoggedIn,
           std::string_view items) {
    Json data = record(engine::enumName(kind), engine::enumName(kind), level);
    data["fblogin"] = text(isFbLoggedIn);
    data["items"] = text(items);
    data["guestid"] = text(guestid);
    return data;
}

Json levelEnd(const engine::LevelEndReport& end) {
    Json data = {{"message", end.message}, {"type", end.type}, {"level", end.level}};
    addNumbered(data, "preitem", end.chosenBoosters);
    data["dtime"] = end.secondsPlayed;
    data["step"] = end.step;
    data["star"] = end.star;
    data["score"] = end.score;
    addNumbered(data, "target", end.target);
    addNumbered(data, "item", end.item);
    data["first"] = end.first;
    data["ad"] = end.ad;
    data["random"] = end.random;
    data["fuuulife"] = end.nearWinSamples;
    return data;
}

Json ratingOpened(int level) { return record("Opinion", "Open", level); }

Json rating(int level, std::string_view choice, int star, int flag) {
    Json data = record("Opinion", "Opinion", level);
    data["choice"] = text(choice);
    data["star"] = text(star);
    data["flag"] = text(flag);
    return data;
}

Json ratingCancelled(int level, int star) {
    Json data = record("Opinion", "Cancel", level);
    data["star"] = text(star);
    return data;
}

Json gainRecord(engine::GameEnum::GoodsSource type, int level, int good, int num, int minutes) {
    Json data = record("Output", text(int(type)), level);
    const bool lives = good == int(GoodsType::timeLife), timed = lives || minutes >= 1;
    data["itemId"] = text(lives ? unlimitedLives : timed ? good + timeLimitItemIdOffset : good);
    data["num"] = text(timed ? minutes : num);
    return data;
}

Json consumeRecord(engine::GameEnum::SpendingReason type, int level, int good, int num, bool limit) {
    Json data = record("Consume", text(int(type)), level);
    const bool lives = good == int(GoodsType::timeLife);
    data["itemId"] = text(lives ? unlimitedLives : limit ? good + timeLimitItemIdOffset : good);
    data["num"] = text(num);
    return data;
}

Json openFeatures(int level, std::string_view list) {
    Json data = record("Act", "List", level);
    data["list"] = text(list);
    data["act"] = data["step"] = "";
    return data;
}

Json featureStep(int level, int act, int step, std::string_view list) {
    Json data = record("Act", "Step", level);
    data["list"] = text(list);
    data["act"] = text(act);
    data["step"] = text(step);
    return data;
}

Json eventStep(std::string_view eventName, int step) {
    return {{"message", "Event"}, {"type", "Step"}, {"eventname", text(eventName)}, {"step", text(step)}};
}

}  // namespace WebRecords

void StoreSteps::reportStoreStep(StoreStep step) {
    if (step <= StoreStep::storeFailed)
        WebLog::instance().report(WebRecords::eventStep("IAPEvent", int(step)));
}

void StoreSteps::reportAstcSupport(bool support) {
    WebLog::instance().report(WebRecords::eventStep("ASTCSupportEvent", support));
}

}  // namespace game
