#include "game/daily/lucky_spin.h"

#include "engine/core/configure.h"
#include "engine/core/output_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/time_left.h"
#include "game/config/config_manager.h"
#include "game/home/gift_control.h"
#include "game/live/event_button.h"
#include "game/live/switch_runtime_man.h"
#include "game/online/fire_base_ab_version.h"
#include "game/online/fire_base_warp.h"
#include "game/online/session_manager.h"
#include "game/player/game_day.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/user_data_handle.h"
#include "platform/base/log.h"
#include "platform/base/random.h"
#include "platform/storage/settings.h"

namespace game {

namespace {

constexpr auto event = engine::GameEnum::switchType::luckySpin;
constexpr double betweenTurns = 5 * 60;

engine::Stored<int>& turnsOfLastDay() { return engine::Configure::Instance().LuckySpinIsGet; }
engine::Stored<std::string> lastDay{"string_lucky_spin_date"};
engine::TimeLeft untilNext{"lucky_spin_pause", "lucky_spin_pause_date"};

std::string levelAwardKey(int level) { return platform::concat("levelaward_", level); }

const EventButton button(
    {.event = event,
     .window = "UI/Daily/LuckySpinPopup",
     .picture = "wheelIcon",
     .waiting = [] { return LuckySpin::canTurn() ? 1 : 0; },
     .secondsLeft = [] { return LuckySpin::next() == LuckySpin::Next::pause ? LuckySpin::pause() : 0; },
     .leavesWhenIdle = true});

}  // namespace

int LuckySpin::turnsADay() {
    return FireBaseABVersion::GetABValue(FireBaseABVersion::LUCKY_SPIN) == 0 ? 6 : 12;
}

int LuckySpin::turns() { return lastDay.get() == todayKey() ? turnsOfLastDay().get() : 0; }
double LuckySpin::pause() { return untilNext.seconds(); }

LuckySpin::Next LuckySpin::next() {
    if (turns() == 0) return Next::free;
    if (turns() >= turnsADay() || !MyAdRotator::current) return Next::tomorrow;
    if (pause() > 0) return Next::pause;
    return MyAdRotator::current->IsVideoLoaded() ? Next::video : Next::loading;
}

bool LuckySpin::canTurn() { return next() == Next::free || next() == Next::video; }

LuckySpin::Turn LuckySpin::take() {
    const LuckySpinConfMan& table = ConfigManager::Instance().luckySpinConfMan;
    const int turn = turns() + 1;
    const bool ofTheDay = turn % turnsForDayAward == 0;
    const LuckySpinConf* won = ofTheDay ? table.dayAward() : table.drawn(Random::shared().range(0, 100));
    if (!won) return {};
    using enum SessionManager::Counter;
    SessionManager::Instance().count(next() == Next::free ? freeSpins : spinsForVideos);
    turnsOfLastDay() = turn;
    lastDay = todayKey();
    untilNext.set(turn < turnsADay() ? betweenTurns : 0);
    GiftControl::Credit({.goods = won->awardInfo, .source = engine::GameEnum::OutputType::wheelOfFortune});
    FireBaseWarp::FireBaseLogEvent(FireBaseWarp::ACTIVITY_FORTUNEWHEEL, turn, ofTheDay);
    UserDataHandle::count(UserDataHandle::luckyTurntable);
    return {ofTheDay ? 0 : won->Pos, won->awardInfo};
}

bool LuckySpin::hasLevelAward(int level) {
    return ConfigManager::Instance().luckySpinConfMan.ofLevel(level) &&
           SwitchRuntimeMan::Instance().IsOpen(event) &&
           platform::Settings::shared().getInt(levelAwardKey(level)) == 0;
}

LuckySpin::Turn LuckySpin::takeLevelAward(int level) {
    if (!hasLevelAward(level)) return {};
    const LuckySpinConf& won = *ConfigManager::Instance().luckySpinConfMan.ofLevel(level);
    platform::Settings::shared().setInt(levelAwardKey(level), 1);
    GiftControl::Credit({.goods = won.awardInfo, .source = engine::GameEnum::OutputType::wheelOfFortune});
    UserDataHandle::count(UserDataHandle::luckyTurntable);
    return {won.Pos, won.awardInfo};
}

bool LuckySpin::opensByItself() {
    constexpr int chance = 25;  // of 99
    return SwitchRuntimeMan::Instance().NeedShow(event) && MyAdRotator::current &&
           MyAdRotator::current->IsVideoLoaded() && canTurn() && Random::shared().range(1, 100) <= chance;
}

}  // namespace game
