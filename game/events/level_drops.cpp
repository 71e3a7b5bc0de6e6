#include "game/events/level_drops.h"

#include <algorithm>

#include "engine/core/enum_facts.h"
#include "engine/core/event_system.h"
#include "engine/core/feature.h"
#include "engine/core/player.h"
#include "game/live/event_button.h"

namespace game {

float showLevelDrops(std::span<const engine::GameEnum::Feature> collecting) {
    engine::EventSystem& bus = engine::EventSystem::instance();
    float longest = 0;  // what the race between levels brings comes in one piece
    bool shown = false;
    for (const auto& [event, count] : std::exchange(engine::Player::instance().eventGains, {})) {
        bus.sendNow("EVENT_UPDATE_ACTIVITY_ICON", event);
        longest = event == engine::GameEnum::Feature::LevelRush
                      ? 1
                      : std::max(longest, float(std::min(count, EventButton::mostDrops)));
        const bool collected = count != 0 && std::ranges::find(collecting, event) != collecting.end();
        if (!collected && !engine::EnumFacts::isFestival(event)) continue;
        bus.send("EVENT_PLAY_DROP_ACTION", event, count);
        shown = true;
    }
    return shown ? 1 + longest * 0.25f : 0;
}

}  // namespace game
