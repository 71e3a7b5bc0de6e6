#include "game/player/game_day.h"

#include "engine/core/configure.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/player/user_data_handle.h"
#include "platform/base/clock.h"

namespace game {

DESCRIBE(GameDay) {}

namespace {

constexpr double day = 86400;

}  // namespace

std::string dayKey(DateTime date) { return std::to_string(date.month()) + std::to_string(date.day()); }
std::string todayKey() { return dayKey(Clock::shared().local()); }

double secondsOfToday() {
    const DateTime now = Clock::shared().local();
    return day - now.secondsSince(now.date());
}

void GameDay::Init() { start(watch()); }

Sequence GameDay::watch() {
    for (;;) {
        CheckNextDay();
        co_await seconds(updateInterval);
    }
}

// A clock that was set back changes nothing, unless it had run days ahead, and many days away count as one.
void GameDay::CheckNextDay() {
    engine::Stored<std::string> lastDay{"gameday_lastday"};
    const DateTime today = Clock::shared().local().date();
    DateTime last;
    const bool known = DateTime::parse(lastDay.get(), last);
    if (known && last.secondsSince(today) > day) lastDay = today.text();
    if (known && today <= last) return;
    lastDay = today.text();
    if (!known) return;
    engine::Configure::Instance().curMaxLevelDecCount = 0;
    engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    player.showUpgradeTipsToday = 0;
    player.AdForItemHitOneCount = player.AdForItemHitCrossCount = 0;
    player.AdForItemGloveCount = player.AdForItemResetCount = 0;
    UserDataHandle::ResetDailyData();
}

}  // namespace game
