// The tower among the live events.
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/events/tower/tower_conf.h"
#include "game/events/tower/tower_control.h"
#include "game/events/tower/tower_data.h"
#include "game/live/live_event.h"
#include "game/live/switch_runtime_man.h"
#include "game/online/fire_base_warp.h"

namespace game {

namespace {

TowerData& tower() { return TowerData::Instance(); }

void beginAnew() {
    const int floors = tower().GetFloorCount();
    if (floors > 0 && tower().IsLevelInfoLost())
        FireBaseWarp::TowerExceptionLogEvent(tower().curFloorIndex, floors);
    const std::vector<TowerConfig>& towers = TowerLevelConfMan::Instance().towers();
    const int first = towers.empty() ? 0 : towers.front().minGameLevel;  // testers open it before
    tower().Reset(std::max(engine::VavaraZodadaData::Instance().openedLevel.get(), first));
}

// The marker stays where it is while its window is closed.
void win(int levels) {
    for (; levels > 0 && !tower().IsFloorFinish(); --levels)
        tower().FinishLevel(tower().GetLevelId(tower().curLevelIndex));
}

const LiveEvent event(LiveEvent::switchType::tower,
                      {.window = TowerControl::window,
                       .picture = "tower",
                       .opensItself = LiveEvent::atFirstLevel<LiveEvent::switchType::tower>,
                       .waiting = [] { return int(tower().hasChest()); },
                       .complete = [] { return tower().IsTowerFinish() && tower().gotAward == 1; },
                       .newPeriod = beginAnew,
                       .used = [] { return tower().curFloorIndex > 1 || tower().curLevelMaxIndex > 1; },
                       .due = [] { return !tower().canGoOn(); },
                       .wiped = [] { tower().Clear(); },
                       .give = win});

}  // namespace

}  // namespace game
