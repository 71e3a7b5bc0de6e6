#include "engine/board/kw_map_data.h"

#include <gmock/gmock.h>

#include "engine/board/busy_count.h"
#include "tests/platform/world_fixture.h"

using namespace engine;
using testing::UnorderedElementsAre;

namespace {

KwMapData& map() { return KwMapData::Instance(); }

class Effect : public Component {
    COMPONENT(Effect, Component)
  public:
    Sequence run() {
        const BusyCount still(&KwMapData::eventCountSkipJewelUpdate);
        const BusyFlag shooting(&KwMapData::IsEffectBombTime);
        co_await seconds(1);
    }
};
DESCRIBE(Effect) {}

class BusyBoard : public WorldTest {
  protected:
    BusyBoard() { map().Reset(); }
};

}  // namespace

TEST_F(BusyBoard, IsGivenBackHoweverAnEffectEnds) {
    Effect& first = createObject("first").add<Effect>();
    Effect& second = createObject("second").add<Effect>();
    first.start(first.run());
    second.start(second.run());
    EXPECT_EQ(map().eventCountSkipJewelUpdate, 2);
    destroyNow(&first.object());  // cut short
    EXPECT_EQ(map().eventCountSkipJewelUpdate, 1);
    runSeconds(1.1);
    EXPECT_EQ(map().eventCountSkipJewelUpdate, 0);
    EXPECT_FALSE(map().IsEffectBombTime);
}

TEST_F(BusyBoard, OfTheNextLevelStaysAsItIs) {
    Effect& left = createObject("left").add<Effect>();
    left.start(left.run());
    map().Reset();  // the level was left in the middle of it
    EXPECT_FALSE(map().IsEffectBombTime);
    Effect& next = createObject("next").add<Effect>();
    next.start(next.run());
    destroyNow(&left.object());
    EXPECT_EQ(map().eventCountSkipJewelUpdate, 1);
    EXPECT_TRUE(map().IsEffectBombTime);
}

TEST(BoardState, KnowsTheCellsAround) {
    map().Init(1, 9, 9);
    EXPECT_THAT(map().GetNeighborCells(0, 0, true),
                UnorderedElementsAre(KwVector2Int{1, 0}, KwVector2Int{0, 1}, KwVector2Int{1, 1}));
    EXPECT_EQ(map().GetNeighborCellsBombDiamond(4, 4, false).size(), 24u);
    EXPECT_EQ(map().GetNeighborCellsBombDiamond(4, 4, true).size(), 48u);
    EXPECT_EQ(map().GetNeighborCellsBombDiamond(0, 0, true).size(), 15u);

    KwMapData::WaveMap wave;
    const KwVector2Int corner[] = {{0, 0}}, ends[] = {{0, 0}, {4, 0}, {50, 0}};
    EXPECT_EQ(KwMapData::CreateCenterToSides(corner, wave), 17);
    EXPECT_EQ(wave[3][2], 6);
    EXPECT_EQ(wave[10][10], 0);  // too far
    KwMapData::CreateCenterToSides(ends, wave);
    EXPECT_EQ(wave[2][0], 3);
    EXPECT_EQ(wave[4][0], 1);
}
