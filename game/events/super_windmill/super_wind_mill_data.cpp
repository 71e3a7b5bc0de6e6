#include "game/events/super_windmill/super_wind_mill_data.h"

#include "engine/core/game_config.h"
#include "engine/core/switch_type.h"
#include "engine/level/game_manager.h"
#include "game/live/live_event.h"
#include "game/live/switch_runtime_man.h"

namespace game {

using engine::GameEnum::switchType;

namespace {

SuperWindMillData& data() { return SuperWindMillData::Instance(); }

// The level that opens the event doesn't count yet.
bool counts(const LevelResult& level) {
    const SwitchRuntimeMan& switches = SwitchRuntimeMan::Instance();
    return level.highest && switches.IsOpen(switchType::superWindMill) &&
           (level.loop || level.number >= switches.GetOpenLevel(switchType::superWindMill));
}

int won(const LevelResult& level, int) {
    if (counts(level)) data().AddWinningStreak();
    return 0;  // nothing flies
}

void beginLevel() { engine::GameManager::current->SuperWIND_MILL = data().IsSuperWindWillActive(); }

void clear() {
    data().CurWinningStreak.reset();
    data().active.reset();
}

const LiveEvent event(switchType::superWindMill,
                      {.window = "UI/Events/superColorBombPopUp",
                       .picture = "windmillSuper",
                       .side = EventButton::Side::left,
                       .extra = "UI/Events/superWindMillWay",
                       .wiped = clear,
                       .levels = {.begun = beginLevel,
                                  .won = won,
                                  .lost = [](const LevelResult&) { data().ResetWinningStreak(); }},
                       .give = [](int levels) { data().AddWinningStreak(levels); }});

}  // namespace

void SuperWindMillData::AddWinningStreak(int levels) {
    CurWinningStreak += levels;
    if (CurWinningStreak >= needed) active = 1;
}

void SuperWindMillData::ResetWinningStreak() {
    if (staysForTests == 1 && engine::GameConfig::Instance().isQA) return;
    if (CurWinningStreak < needed) return;
    CurWinningStreak = 0;
    active = 0;
}

bool SuperWindMillData::IsSuperWindWillActive() const {
    return active == 1 && SwitchRuntimeMan::Instance().IsOpen(switchType::superWindMill);
}

}  // namespace game
