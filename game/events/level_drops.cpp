#include "game/events/level_drops.h"

#include <algorithm>

#include "engine/core/event_system.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/live/event_button.h"

namespace game {

float showLevelDrops(std::span<const engine::GameEnum::switchType> collecting) {
    engine::EventSystem& bus = engine::EventSystem::Instance();
    float longest = 0;  // what the race between levels brings comes in one piece
    bool shown = false;
    for (const auto& [event, count] :
         std::exchange(engine::VavaraZodadaData::Instance().ActivityCollectInfoList, {})) {
        bus.PushSynchronizationEvent("EVENT_UPDATE_ACTIVITY_ICON", event);
        longest = event == engine::GameEnum::switchType::LevelRush
                      ? 1
                      : std::max(longest, float(std::min(count, EventButton::mostDrops)));
        const bool collected = count != 0 && std::ranges::find(collecting, event) != collecting.end();
        if (!collected && !engine::GameEnumFunc::IsFestival(event)) continue;
        bus.PushEvent("EVENT_PLAY_DROP_ACTION", event, count);
        shown = true;
    }
    return shown ? 1 + longest * 0.25f : 0;
}

}  // namespace game
