// What the live events and other things that come and go keep of the player; one member for each.
#pragma once

#include "engine/core/singleton.h"
#include "game/ads/ad_data.h"
#include "game/events/crown_levels/loop_level_data.h"
#include "game/events/passes/pass.h"
#include "game/events/switch_runtime_man.h"
#include "game/events/tower/tower_data.h"
#include "game/events/winning_streak_data.h"

namespace game {

class ActivityData : public engine::Singleton<ActivityData> {
  public:
    SwitchRuntimeMan switchRuntimeMan;
    AdData adData;
    TowerData towerData;
    LoopLevelData loopLevelData;
    WinningStreakData winningStreakData;

    // Bought, and its season is still on: no advertisements, and more lives.
    bool hasSeasonPass() const;
};

}  // namespace game
