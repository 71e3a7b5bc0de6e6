#include "game/online/web_records.h"

#include "engine/core/enum_names.h"
#include "engine/core/props_type.h"
#include "engine/core/web_log.h"
#include "engine/rules/game_define.h"
#include "platform/storage/json.h"

namespace game {

using engine::GameDefine::TIMELIMIT_ITEM_ID_OFFSET;
using engine::GameEnum::propsType;

namespace {

constexpr int unlimitedLives = TIMELIMIT_ITEM_ID_OFFSET + int(propsType::pointLife);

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

Json UserLoginData(engine::GameEnum::JSON_MESSAGE kind, int level, int guestid, bool isFbLogined,
                   std::string_view items) {
    Json data = record(engine::enumName(kind), engine::enumName(kind), level);
    data["fblogin"] = text(isFbLogined);
    data["items"] = text(items);
    data["guestid"] = text(guestid);
    return data;
}

Json UserEndData(const engine::UserEndData& end) {
    Json data = {{"message", end.message}, {"type", end.type}, {"level", end.level}};
    addNumbered(data, "preitem", end.preitem);
    data["dtime"] = end.dtime;
    data["step"] = end.step;
    data["star"] = end.star;
    data["score"] = end.score;
    addNumbered(data, "target", end.target);
    addNumbered(data, "item", end.item);
    data["first"] = end.first;
    data["ad"] = end.ad;
    data["random"] = end.random;
    data["fuuulife"] = end.fuuulife;
    return data;
}

Json UserOpinionOpenData(int level) { return record("Opinion", "Open", level); }

Json UserOpinionData(int level, std::string_view choice, int star, int flag) {
    Json data = record("Opinion", "Opinion", level);
    data["choice"] = text(choice);
    data["star"] = text(star);
    data["flag"] = text(flag);
    return data;
}

Json UserOpinionCancelData(int level, int star) {
    Json data = record("Opinion", "Cancel", level);
    data["star"] = text(star);
    return data;
}

Json Output(engine::GameEnum::OutputType type, int level, int good, int num, int minutes) {
    Json data = record("Output", text(int(type)), level);
    const bool lives = good == int(propsType::timeLife), timed = lives || minutes >= 1;
    data["itemId"] = text(lives ? unlimitedLives : timed ? good + TIMELIMIT_ITEM_ID_OFFSET : good);
    data["num"] = text(timed ? minutes : num);
    return data;
}

Json Consume(engine::GameEnum::ConsumeType type, int level, int good, int num, bool limit) {
    Json data = record("Consume", text(int(type)), level);
    const bool lives = good == int(propsType::timeLife);
    data["itemId"] = text(lives ? unlimitedLives : limit ? good + TIMELIMIT_ITEM_ID_OFFSET : good);
    data["num"] = text(num);
    return data;
}

Json UserActDataList(int level, std::string_view list) {
    Json data = record("Act", "List", level);
    data["list"] = text(list);
    data["act"] = data["step"] = "";
    return data;
}

Json UserActDataStep(int level, int act, int step, std::string_view list) {
    Json data = record("Act", "Step", level);
    data["list"] = text(list);
    data["act"] = text(act);
    data["step"] = text(step);
    return data;
}

Json UserEventStepData(std::string_view eventname, int step) {
    return {{"message", "Event"}, {"type", "Step"}, {"eventname", text(eventname)}, {"step", text(step)}};
}

}  // namespace WebRecords

void UserEventHandle::SendPaySDKEvent(IAPEventStep step) {
    if (step <= IAPEventStep::InitFail)
        engine::WebLog::Instance().SendUserDataToWeb(WebRecords::UserEventStepData("IAPEvent", int(step)));
}

void UserEventHandle::SendASTCSupportEvent(bool support) {
    engine::WebLog::Instance().SendUserDataToWeb(WebRecords::UserEventStepData("ASTCSupportEvent", support));
}

}  // namespace game
