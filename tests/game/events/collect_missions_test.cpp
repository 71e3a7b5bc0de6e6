#include "engine/board/live_level.h"
#include "engine/core/feature.h"
#include "engine/core/power_up_type.h"
#include "engine/level/level_messages.h"
#include "game/config/tables.h"
#include "game/events/collect_missions/collect_mission_data.h"
#include "game/live/level_event.h"
#include "tests/game/started_game.h"

using namespace game;
using enum engine::GameEnum::Feature;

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
    EXPECT_EQ(mission.stageNumber, 2);
    EXPECT_EQ(mission.stageItems, 1);
    EXPECT_EQ(player().coins(), 50);
    mission.add(all);  // more than there is to do
    EXPECT_TRUE(mission.isCompleted());
    const int coins = player().coins();
    mission.add(all);
    EXPECT_EQ(player().coins(), coins);
    mission.reset();
    EXPECT_EQ(mission.stageNumber, 1);
}

TEST_F(CollectMissions, HaveOtherPrizesOnGreenDays) {
    CollectMissionData& pieces = CollectMissionData::of(collectJewelMission);
    Clock::shared().useFixed(DateTime::of(2024, 1, 10, 12));  // a Wednesday
    CollectMissionData::setColor();
    pieces.add(pieces.stage(1).count);
    EXPECT_GE(player().coins(), 30) << "a sum that is drawn";
    EXPECT_LE(player().coins(), 80);
    ASSERT_EQ(pieces.toShow.size(), 1u);
    EXPECT_EQ(pieces.toShow[0].count, player().coins()) << "once";
    Clock::shared().useFixed(DateTime::of(2024, 1, 8, 12));
    CollectMissionData::setColor();
    EXPECT_EQ(pieces.stage(1).awards[0].count, 50);
}

TEST_F(CollectMissions, CountWhatAWonLevelHasBrought) {
    Clock::shared().useFixed(DateTime::of(2024, 1, 12, 12));  // a Friday
    const auto make = [](int count) {
        for (; count > 0; --count) engine::powerUpMade.send(engine::GameEnum::PowerUpType::missile);
    };
    open(59);
    engine::liveLevel().start.collectsPowerUps = true;
    engine::liveLevel().start.bomb = 1;
    make(1);
    EXPECT_EQ(LevelEvent::atStake(makePowerUpJewelMission), 2) << "each counts twice with a bomb";
    LevelEvent::tellLost({.number = 59});
    EXPECT_EQ(missiles().stageItems, 0);
    GameLevelSaveData::init();
    open(59);
    engine::liveLevel().start.collectsPowerUps = true;
    make(1);
    engine::LevelSaver::instance().takeLevelSnapshot(*engine::LevelController::current);
    engine::LevelSaver::instance().save();
    platform::Settings::shared().writeIfChanged();
    startFromFiles();  // killed in the level, which goes on
    engine::LevelStart::chosen.collectsPowerUps = true;
    open(59);
    EXPECT_EQ(LevelEvent::atStake(makePowerUpJewelMission), 1);
    make(1);
    LevelEvent::tellWon({.number = 59, .highest = true, .firstPass = true});
    EXPECT_EQ(missiles().stageItems, 2) << "it goes on collecting";
}
