// The end of a tower level: booked once, whichever way the player leaves it, and never on the map's road.
#include "engine/core/configure.h"
#include "game/events/activity_data.h"
#include "game/flow/level_handle.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::levelDifficulty;
using engine::GameEnum::levelResult;

class Tower : public StartedGame {
  protected:
    Tower() {
        player().openedLevel = 5;
        tower().floorIdDict = "1:1,7,|2:1,6,2,5,3,8,|";
        tower().floorDiffDict = "1:1,1,|2:1,0,2,2,3,1,|";
        tower().curFloorIndex = 2;
        tower().curLevelIndex = 2;
        player().levelCateGory = engine::GameEnum::levelCategory::tower;
        open(5);
        engine::GameManager::current->FirstValidOperation();
    }
    ~Tower() override { player().levelCateGory = {}; }

    static TowerData& tower() { return ActivityData::Instance().towerData; }
    static int lives() { return engine::Configure::Instance().goldLife(); }
    template <class... Values>
    static void push(engine::EventId event, const Values&... values) {
        engine::EventSystem::Instance().PushSynchronizationEvent(event, values...);
    }
};

TEST_F(Tower, AWonLevelLeadsUpAndGivesItsLifeBack) {
    const int before = lives();
    engine::Configure::Instance().curMaxLevelFail = 2;
    EXPECT_EQ(tower().GetLevelDifficult(), levelDifficulty::hard);
    LevelHandle::UpdateDataWhenLevelComplete();
    push("EVENT_QUIT_MAP", levelResult::quit);  // too late to lose it
    EXPECT_EQ(tower().curLevelIndex, 3);
    EXPECT_EQ(tower().GetLevelDifficult(), levelDifficulty::normal);
    EXPECT_EQ(lives(), before + 1);
    EXPECT_EQ(player().openedLevel, 5);
    EXPECT_EQ(player().GetLevelStar(5), 0);
    EXPECT_EQ(engine::Configure::Instance().curMaxLevelFail, 2) << "counted on the map";
}

TEST_F(Tower, ALostLevelLeadsToTheMapAndTheFloorBeginsAnew) {
    const int before = lives();
    engine::KwMapData::Instance().setGameMode(engine::GameEnum::GameModes::OutOfMoves);
    push("EVENT_LEVEL_END_FAIL");
    runSeconds(5);
    EXPECT_EQ(platform::currentScene(), "LevelMap 1");
    EXPECT_EQ(tower().curFloorIndex, 2);
    EXPECT_EQ(tower().curLevelIndex, 1);
    EXPECT_EQ(lives(), before);
}

TEST_F(Tower, LeavingALevelLosesIt) {
    for (const engine::EventId way :
         {engine::EventId("EVENT_QUIT_MAP"), engine::EventId("EVENT_PLAY_AGAIN")}) {
        tower().curLevelIndex = 2;
        open(5);
        push(way, levelResult::lose);
        EXPECT_EQ(tower().curLevelIndex, 1);
        runSeconds(5);
        EXPECT_EQ(platform::currentScene(), "LevelMap 1");
    }
}

TEST_F(Tower, LevelsBesideTheMapHaveNumbersOfTheirOwnInReports) {
    tower().curTowerIndex = 2;
    EXPECT_EQ(data().GetLevelLogID(), 20203) << "the first floor has one level";
    player().levelCateGory = engine::GameEnum::levelCategory::loop;
    ActivityData::Instance().loopLevelData.curPoolIndex = 4;
    EXPECT_EQ(data().GetLevelLogID(), 30004);
    player().levelCateGory = {};
    EXPECT_EQ(data().GetLevelLogID(), 5);
}

TEST_F(Tower, BeginsAnewWithThePlayer) {
    player().PrepareGameDataInit();
    EXPECT_EQ(tower().curFloorIndex, 1);
    EXPECT_EQ(tower().GetCurFloorLevelCount(), 0);
}
