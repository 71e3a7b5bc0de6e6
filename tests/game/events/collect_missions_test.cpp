#include "engine/board/kw_map_data.h"
#include "engine/core/power_up_type.h"
#include "engine/core/switch_type.h"
#include "game/config/config_manager.h"
#include "game/events/collect_missions/collect_mission_data.h"
#include "game/live/level_event.h"
#include "tests/game/started_game.h"

using namespace game;
using enum engine::GameEnum::switchType;

class CollectMissions : public StartedGame {
  protected:
    CollectMissions() { player().openedLevel = 60; }
    static CollectMissionData& missiles() { return CollectMissionData::of(makePowerUpJewelMission); }
};

TEST_F(CollectMissions, PayEachStageThatIsFull) {
    CollectMissionData& mission = missiles();
    int all = 0;
    for (const MissionLevelInfo& stage : mission.stages()) all += stage.count;
    mission.add(mission.stage(1).count + 1);
    EXPECT_EQ(mission.curLevel, 2);
    EXPECT_EQ(mission.itemCountCurLevel, 1);
    EXPECT_EQ(player().playerCoin(), 50);
    mission.add(all);  // more than there is to do
    EXPECT_TRUE(mission.Completed());
    const int coins = player().playerCoin();
    mission.add(all);
    EXPECT_EQ(player().playerCoin(), coins);
    mission.Reset();
    EXPECT_EQ(mission.curLevel, 1);
}

TEST_F(CollectMissions, CountWhatAWonLevelHasBrought) {
    Clock::shared().useFixed(DateTime::of(2024, 1, 12, 12));  // a Friday
    const auto make = [](int count) {
        for (; count > 0; --count)
            engine::EventSystem::Instance().PushSynchronizationEvent(
                "EVENT_JEWEL_POWERUP", int(engine::GameEnum::powerUpType::MISSILE));
    };
    open(59);
    engine::KwMapData::Instance().canMakePowerUpItem = true;
    make(1);
    LevelEvent::tellLost({.number = 59});
    EXPECT_EQ(missiles().itemCountCurLevel, 0);
    GameLevelSaveData::Init();
    open(59);
    engine::KwMapData::Instance().canMakePowerUpItem = true;
    make(2);
    engine::LevelSaveDataHandler::Instance().TakeLevelSnapshot(*engine::GameManager::current);
    engine::LevelSaveDataHandler::Instance().Save();
    platform::Settings::shared().writeIfChanged();
    startFromFiles();  // killed in the level, which goes on
    open(59);
    EXPECT_EQ(LevelEvent::atStake(makePowerUpJewelMission), 2);
    LevelEvent::tellWon({.number = 59, .highest = true, .firstPass = true});
    EXPECT_EQ(missiles().itemCountCurLevel, 2);
}
