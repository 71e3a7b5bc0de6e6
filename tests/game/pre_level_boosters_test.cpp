// Boosters chosen before a level.
#include "engine/board/kw_map_data.h"
#include "engine/pieces/kw_jewel.h"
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
    open(2);
    for (int i = 0; i < 600 && !platform::findObject("BeginItemWin(Clone)"); ++i) runFrames();
    ASSERT_TRUE(platform::findObject("BeginItemWin(Clone)"));
    EXPECT_EQ(data().GetProp(propsType::linePre)->count(), 1);
    EXPECT_EQ(data().GetProp(propsType::windMillPre)->count(), 0);

    const int lines = powerUps(powerUpType::LINE), mills = powerUps(powerUpType::WIND_MILL);
    runSeconds(5);
    EXPECT_EQ(powerUps(powerUpType::LINE), lines + 1);
    EXPECT_EQ(powerUps(powerUpType::WIND_MILL), mills + 1);
    EXPECT_EQ(map.gameMode, GameEnum::GameModes::Play);
    EXPECT_FALSE(map.beginChooseOne || map.beginChooseThree) << "not again in the next level";
}
