// What the game reports to its server of the player's goods and levels.
#include "engine/core/configure.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/core/web_log.h"
#include "engine/level/game_manager.h"
#include "engine/rules/game_define.h"
#include "game/online/fire_base_warp.h"
#include "game/online/kw_account.h"
#include "game/online/web_records.h"
#include "game/player/played_levels.h"
#include "game/player/rozoza_dori_data.h"
#include "platform/base/clock.h"

namespace game {

using engine::GameDefine::TIMELIMIT_ITEM_ID_OFFSET;
using engine::GameEnum::JSON_MESSAGE;

namespace {

constexpr int purchases = 1010;  // their number in the list of goods

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
void send(platform::Json record, bool withWaiting = true) {
    engine::WebLog::Instance().SendUserDataToWeb(std::move(record), withWaiting);
}

// Where goods were received or spent. Some kinds belong to the tower or to crown levels wherever the player
// is.
int reportLevel(bool ofTower, bool ofLoop) {
    if (ofTower || player().isTowerLevel()) return RozozaDoriData::GetTowerLevelLogID();
    if (ofLoop || player().isLoopLevel()) return RozozaDoriData::GetLoopLevelLogID();
    const int last = player().dataAnalyze.lastLevelId;
    return last != 0 ? last : int(player().openedLevel);
}

// Whole hours aren't counted.
int playedSeconds(double seconds, int paused) {
    const int played = int(seconds) % 3600 - paused;
    return played < 0 ? 10 : played;
}

}  // namespace

// "7,250:8,5:" for 250 coins and 5 lives.
std::string RozozaDoriData::heldGoods() {
    std::string list;
    const auto add = [&list](int good, int number) {
        if (number >= 1) list += std::to_string(good) + "," + std::to_string(number) + ":";
    };
    const engine::Configure& lives = engine::Configure::Instance();
    add(int(propsType::gold), player().playerCoin());
    add(int(propsType::pointLife), lives.life());
    if (lives.timerInfinite() > 0)
        add(TIMELIMIT_ITEM_ID_OFFSET + int(propsType::pointLife), int(lives.timerInfinite() / 60 + 0.5));
    add(int(propsType::pointGoldLife), lives.goldLife());
    constexpr propsType counted[] = {propsType::linePre, propsType::doubleMissilePre, propsType::windMillPre,
                                     propsType::hitOne,  propsType::hitCross,         propsType::glove,
                                     propsType::reset,   propsType::threeMove,        propsType::fifteenMove};
    for (propsType type : counted) {
        const Props* good = GetProp(type);
        if (type <= propsType::windMillPre) add(TIMELIMIT_ITEM_ID_OFFSET + int(type), good->GetLastTime());
        add(int(type), good->count());
    }
    add(purchases, platform::Settings::shared().getInt(FireBaseWarp::PAY_TIMES));
    return list;
}

void RozozaDoriData::FirebaseFirstLogin() {
    if (SendFirstLgoinToFirebase) FireBaseWarp::LogEvent(FireBaseWarp::FIRST_OPEN);
}

void RozozaDoriData::SendUserRegisterData() {
    send(WebRecords::UserLoginData(JSON_MESSAGE::Register, 1, Kw_Account::Instance().guestID, false,
                                   heldGoods()));
}

void RozozaDoriData::SendUserLoginData(bool isFbLogined) {
    send(WebRecords::UserLoginData(JSON_MESSAGE::Login, player().openedLevel, Kw_Account::Instance().guestID,
                                   isFbLogined, heldGoods()));
}

void RozozaDoriData::SendUserConsumeDataToWeb(engine::GameEnum::ConsumeType type, int good, int num,
                                              bool limit) {
    using Type = engine::GameEnum::ConsumeType;
    const int level =
        reportLevel(type == Type::towerLevel || type == Type::buyGoldLife, type == Type::loopLevel);
    send(WebRecords::Consume(type, level, good, num, limit), false);
}

void RozozaDoriData::SendUserOutputDataToWeb(engine::GameEnum::OutputType type, int good, int num,
                                             int minutes) {
    using Type = engine::GameEnum::OutputType;
    const int level = reportLevel(type == Type::dragon, type == Type::loopLevel);
    send(WebRecords::Output(type, level, good, num, minutes), false);
}

void RozozaDoriData::SendUserEndDataToWeb(engine::UserEndData& data) {
    PlayedLevels::note(data);
    if (data.type == engine::enumName(engine::GameEnum::JSON_MESSAGE_TYPE::Win)) {
        const engine::GameManager& controller = *engine::GameManager::current;
        const double seconds = platform::Clock::shared().local().secondsSince(controller.UserStartTime);
        data.dtime = std::to_string(playedSeconds(seconds, controller.btime));
        data.target.fill("0");
    } else {
        data.dtime = data.step = data.star = data.score = "0";
    }
    send(WebRecords::UserEndData(data));
    if (IsNormalLevel() && !player().isTowerLevel()) {
        auto& highest = engine::Configure::Instance().level_first_in;
        highest = std::max<int>(highest, engine::KwGameData::CurrentLevel);
    }
    player().adPayValue = 0;
}

}  // namespace game
