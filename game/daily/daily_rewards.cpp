#include "game/daily/daily_rewards.h"

#include <cmath>

#include "engine/core/stored_value.h"
#include "game/config/daily_tables.h"
#include "game/config/tables.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"
#include "platform/drawing/clip_area.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(DailyRewards) {}

namespace {

engine::Stored<int> taken{"LastReward"};
engine::Stored<std::string> takenOn{"LastRewardTime"};

DateTime today() { return Clock::shared().local().date(); }

int coinsOf(int day) {
    const DailyAwardInfo* row = Tables::instance().dailyCheckInTable.find(day);
    return row ? row->streakCoins : 0;
}

// Since the last time. Tomorrow is today, as after a flight west; a date further ahead was never.
int daysSince() {
    constexpr double day = 86400;
    DateTime last;
    const bool known = DateTime::parse(takenOn.get(), last);
    const int days = int(std::lround(today().secondsSince(last.date()) / day));
    return known && days >= -1 ? std::max(days, 0) : DailyRewards::days() + 1;
}

}  // namespace

int DailyRewards::days() {
    int count = 0;
    while (coinsOf(count + 1) > 0) ++count;
    return count;
}

int DailyRewards::lastReward() {
    const int since = daysSince();
    return since == 0 || (since == 1 && taken < days()) ? taken.get() : 0;
}

int DailyRewards::availableReward() { return daysSince() == 0 ? 0 : lastReward() + 1; }

int DailyRewards::claimPrize() {
    const int day = availableReward();
    if (day == 0) return 0;
    taken = day;
    takenOn = today().text();
    return coinsOf(day);
}

void DailyRewards::onStart() {
    for (int day = 1; day <= days(); ++day) {
        marks_.push_back(clone(Template("UI/Daily/StreakDay"), &object()));
        marks_.back()->child("Number")->get<Text>()->setText(concat("+", coinsOf(day)));
    }
    refresh();
}

void DailyRewards::refresh() {
    constexpr float faded = 0.45f;
    for (int day = 1; day <= int(marks_.size()); ++day) {
        Object& mark = *marks_[size_t(day - 1)];
        const bool done = day <= lastReward();
        mark.child("Coin")->get<OpacityGroup>()->alpha = done ? faded : 1;
        mark.child("Done")->setActive(done);
        if (day == availableReward())
            mark.get<ClipPlayer>()->play();
        else
            mark.get<ClipPlayer>()->stop();
    }
}

}  // namespace game
