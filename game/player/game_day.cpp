#include "game/player/game_day.h"

#include <algorithm>
#include <array>

#include "game/player/failures.h"
#include "game/player/usage_reports.h"
#include "platform/base/clock.h"
#include "platform/base/text.h"

namespace game {

DESCRIBE(GameDay) {}

namespace {

constexpr double day = 86400;

std::vector<void (*)()>& eachDay() {
    static std::vector<void (*)()> all;
    return all;
}

}  // namespace

EachDay::EachDay(void (*begin)()) { eachDay().push_back(begin); }

void EachDay::begin() {
    for (const auto& begin : eachDay()) begin();
}

std::string todayKey() {
    const std::string text = Clock::shared().local().text();
    return text.substr(0, text.find(' '));
}

bool isToday(std::string_view key) {
    const DateTime today = Clock::shared().local().date();
    DateTime named;
    const bool hasYear = DateTime::parse(key, named);
    return std::ranges::any_of(std::array{today, today.addSeconds(day)}, [&](DateTime date) {
        return hasYear ? named == date : key == concat(date.month(), date.day());
    });
}

double secondsOfToday() {
    const DateTime now = Clock::shared().local();
    return day - now.secondsSince(now.date());
}

void GameDay::init() { start(watch()); }

Sequence GameDay::watch() {
    for (;;) {
        beginDayIfNew();
        co_await seconds(updateInterval);
    }
}

// A clock that was set back changes nothing, unless it had run days ahead, and many days away count as one.
void GameDay::beginDayIfNew() {
    engine::Stored<std::string> lastDay{"gameday_lastday"};
    const DateTime today = Clock::shared().local().date();
    DateTime last;
    const bool known = DateTime::parse(lastDay.get(), last);
    if (known && last.secondsSince(today) > day) lastDay = today.text();
    if (known && today <= last) return;
    lastDay = today.text();
    if (!known) return;
    Failures::helpsToday = 0;
    UsageReports::resetDailyData();
    EachDay::begin();
}

}  // namespace game
