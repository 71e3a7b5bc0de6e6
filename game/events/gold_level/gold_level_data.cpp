#include "game/events/gold_level/gold_level_data.h"

#include "engine/core/switch_type.h"
#include "game/events/gold_level/gold_level_tip.h"
#include "game/live/live_event.h"
#include "platform/base/random.h"

namespace game {

namespace {

GoldLevelData& data() { return GoldLevelData::Instance(); }

int won(const LevelResult& level, int) {
    if (level.number == data().TodayGoldLevel()) data().LevelComplete();
    return 0;
}

const LiveEvent event(LiveEvent::switchType::GoldLevel,
                      {.window = GoldLevelTip::window,
                       .picture = "goldLevel",
                       .side = EventButton::Side::left,
                       .leavesWhenIdle = true,
                       .waiting = [] { return data().isCompleted == 1 ? 0 : 1; },
                       .newPeriod = [] { data().Reset(); },
                       .wiped = [] { data().Reset(); },
                       .levels = {.won = won}});

}  // namespace

int GoldLevelData::TodayGoldLevel() {
    if (!isOne(todayGoldLevel_)) todayGoldLevel_ = platform::Random::shared().range(first, last + 1);
    return todayGoldLevel_;
}

// Each of the others is as likely.
void GoldLevelData::Reset() {
    isCompleted = 0;
    const int next = platform::Random::shared().range(first, last);
    todayGoldLevel_ = next >= TodayGoldLevel() ? next + 1 : next;
}

}  // namespace game
