#include <gmock/gmock.h>

#include "engine/board/busy_count.h"
#include "engine/board/live_level.h"
#include "engine/board/of_level.h"
#include "tests/platform/world_fixture.h"

using namespace engine;
using testing::UnorderedElementsAre;

namespace {

class Effect : public Component {
    COMPONENT(Effect, Component)
  public:
    Sequence run() {
        const BusyCount still(&Holds::falls);
        const BusyFlag shooting(&Holds::pair);
        co_await seconds(1);
    }
};
DESCRIBE(Effect) {}

class Marks : public OfLevel<Marks> {
  public:
    int count = 0;
};

class BusyBoard : public WorldTest {
  protected:
    BusyBoard() { BoardState::begin({}); }
};

}  // namespace

TEST_F(BusyBoard, IsGivenBackHoweverAnEffectEnds) {
    Effect& first = createObject("first").add<Effect>();
    Effect& second = createObject("second").add<Effect>();
    first.start(first.run());
    second.start(second.run());
    EXPECT_EQ(liveLevel().holds.falls, 2);
    destroyNow(&first.object());  // cut short
    EXPECT_EQ(liveLevel().holds.falls, 1);
    runSeconds(1.1);
    EXPECT_EQ(liveLevel().holds.falls, 0);
    EXPECT_FALSE(liveLevel().holds.pair);
}

TEST_F(BusyBoard, OfTheNextLevelStaysAsItIs) {
    Effect& left = createObject("left").add<Effect>();
    left.start(left.run());
    BoardState::begin({});  // the level was left in the middle of it
    EXPECT_FALSE(liveLevel().holds.pair);
    Effect& next = createObject("next").add<Effect>();
    next.start(next.run());
    destroyNow(&left.object());
    EXPECT_EQ(liveLevel().holds.falls, 1);
    EXPECT_TRUE(liveLevel().holds.pair);
}

TEST(BoardState, LeavesNothingToTheNextLevel) {
    BoardState::begin({.number = 7, .line = 1});
    const uint32_t level = liveLevel().generation;
    Marks::instance().count = 3;
    liveLevel().run.score = 50;
    EXPECT_EQ(Marks::instance().count, 3);

    BoardState::end(level);
    EXPECT_EQ(Marks::instance().count, 0);
    EXPECT_EQ(liveLevel().start.line + liveLevel().run.score, 0);

    BoardState::begin({.number = 8});
    BoardState::end(level);  // comes late
    EXPECT_EQ(liveLevel().start.number, 8);
}

TEST(BoardState, KnowsTheCellsAround) {
    liveBoard().init(9, 9);
    EXPECT_THAT(liveBoard().neighborCells(0, 0, true),
                UnorderedElementsAre(Cell{1, 0}, Cell{0, 1}, Cell{1, 1}));
    EXPECT_EQ(liveBoard().bombCells(4, 4, false).size(), 24u);
    EXPECT_EQ(liveBoard().bombCells(4, 4, true).size(), 48u);
    EXPECT_EQ(liveBoard().bombCells(0, 0, true).size(), 15u);

    Board::WaveMap wave;
    const Cell corner[] = {{0, 0}}, ends[] = {{0, 0}, {4, 0}, {50, 0}};
    EXPECT_EQ(Board::numberWaves(corner, wave), 17);
    EXPECT_EQ(wave[3][2], 6);
    EXPECT_EQ(wave[10][10], 0);  // too far
    Board::numberWaves(ends, wave);
    EXPECT_EQ(wave[2][0], 3);
    EXPECT_EQ(wave[4][0], 1);
}
