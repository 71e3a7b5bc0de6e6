// Boosters chosen before a level.
#include "engine/board/kw_map_data.h"
#include "engine/core/engine_config.h"
#include "engine/core/power_up_type.h"
#include "engine/core/props_type.h"
#include "engine/pieces/kw_jewel.h"
#include "game/events/winning_streak_data.h"
#include "game/player/level_handle.h"
#include "tests/game/started_game.h"

using namespace engine;
using GameEnum::powerUpType;
using GameEnum::propsType;

class PreLevelBoosters : public StartedGame {
  protected:
    static int powerUps(powerUpType kind) {
        const KwMapData& map = KwMapData::Instance();
        int count = 0;
        for (int column = 0; column < map.col; ++column)
            for (int row = 0; row < map.row; ++row)
                if (const Kw_Jewel* jewel = GameManager::current->getLevel()->GetJewel(column, row, true))
                    count += jewel->powerUpType() == kind;
        return count;
    }
};

TEST_F(PreLevelBoosters, ComeOntoTheBoardAndAreUsedUp) {
    player().openedLevel = 10;
    player().showChoosedItem = false;
    data().SetPropsCount(propsType::linePre, 2);
    data().SetPropsCount(propsType::windMillPre, 1);
    KwMapData& map = KwMapData::Instance();
    map.beginChooseOne = map.beginChooseThree = 1;
    LevelSaveDataHandler::Instance().IsEnable = true;
    open(2);
    for (int i = 0; i < 600 && !platform::findObject("BeginItemWin(Clone)"); ++i) runFrames();
    ASSERT_TRUE(platform::findObject("BeginItemWin(Clone)"));

    const int lines = powerUps(powerUpType::LINE), mills = powerUps(powerUpType::WIND_MILL);
    const LevelSaveData& save = LevelSaveDataHandler::Instance().levelSaveData;
    runSeconds(1);
    EXPECT_EQ(data().GetProp(propsType::linePre)->count(), 2);
    EXPECT_FALSE(save.showChoosedItem) << "they would be lost with a killed game";
    runSeconds(4);
    EXPECT_EQ(data().GetProp(propsType::linePre)->count(), 1);
    EXPECT_EQ(data().GetProp(propsType::windMillPre)->count(), 0);
    EXPECT_TRUE(save.showChoosedItem);
    EXPECT_EQ(powerUps(powerUpType::LINE), lines + 1);
    EXPECT_EQ(powerUps(powerUpType::WIND_MILL), mills + 1);
    EXPECT_EQ(map.gameMode(), GameEnum::GameModes::Play);
    EXPECT_FALSE(map.beginChooseOne || map.beginChooseThree) << "not again in the next level";
}

TEST_F(PreLevelBoosters, ComeForLevelsWonInARowAndForAVideo) {
    player().openedLevel = 10;
    player().showChoosedItem = false;
    player().beginAdItem = propsType::windMillPre;
    Engine::Instance().engineConfig.Add("WinningStreakOpenLevel", 1.0f);
    platform::Settings::shared().setInt("ABTests6_win_streak", 1);
    game::WinningStreakData& streak = game::WinningStreakData::Instance();
    streak.curWinningStreak = 1;
    open(10);
    for (int i = 0; i < 600 && !platform::findObject("BeginItemWin(Clone)"); ++i) runFrames();
    const int lines = powerUps(powerUpType::LINE), missiles = powerUps(powerUpType::MISSILE),
              mills = powerUps(powerUpType::WIND_MILL);
    runSeconds(5);
    EXPECT_EQ(powerUps(powerUpType::LINE), lines + 1);
    EXPECT_EQ(powerUps(powerUpType::MISSILE), missiles + 1);
    EXPECT_EQ(powerUps(powerUpType::WIND_MILL), mills + 1);
    EXPECT_FALSE(player().beginAdItem);

    game::LevelHandle::UpdateDataWhenLevelComplete();
    EXPECT_EQ(streak.curWinningStreak, 2);
    game::LevelHandle::UpdateDataWhenLevelFailed();  // that level is an old one by now
    EXPECT_EQ(streak.curWinningStreak, 2);
    engine::KwGameData::CurrentLevel = 11;
    game::LevelHandle::UpdateDataWhenLevelFailed();
    EXPECT_EQ(streak.curWinningStreak, 0);
}
