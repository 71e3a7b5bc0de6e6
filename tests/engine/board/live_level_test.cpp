#include "engine/board/live_level.h"

#include <gmock/gmock.h>

#include "engine/board/busy_count.h"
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
        const BusyFlag shooting(&Holds::wholeBoard);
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
    std::optional<LiveLevel> level{std::in_place};
};

}  // namespace

TEST_F(BusyBoard, IsGivenBackHoweverAnEffectEnds) {
    Effect& first = createObject("first").add<Effect>();
    Effect& second = createObject("second").add<Effect>();
    first.start(first.run());
    second.start(second.run());
    EXPECT_EQ(level->holds.falls, 2);
    destroyNow(&first.object());  // cut short
    EXPECT_EQ(level->holds.falls, 1);
    runSeconds(1.1);
    EXPECT_EQ(level->holds.falls, 0);
    EXPECT_FALSE(level->holds.wholeBoard);
}

TEST_F(BusyBoard, OfTheNextLevelStaysAsItIs) {
    Effect& left = createObject("left").add<Effect>();
    left.start(left.run());
    level.emplace();  // the level was left in the middle of it
    EXPECT_FALSE(level->holds.wholeBoard);
    Effect& next = createObject("next").add<Effect>();
    next.start(next.run());
    destroyNow(&left.object());
    EXPECT_EQ(level->holds.falls, 1);
    EXPECT_TRUE(level->holds.wholeBoard);
}

TEST(LiveLevelTest, IsGoneAsAWhole) {
    std::optional<LiveLevel> level(LevelStart{.number = 7});
    EXPECT_EQ(liveLevel().start.number, 7);
    Marks::live().count = 3;
    EXPECT_EQ(Marks::live().count, 3);
    const LevelRef first;
    EXPECT_TRUE(first);

    level.reset();
    EXPECT_FALSE(first || LiveLevel::current || builtBoard());
    EXPECT_THROW(liveLevel(), std::logic_error);
    const LevelRef none;

    level.emplace();
    EXPECT_FALSE(first || none);
    EXPECT_EQ(Marks::live().count, 0);
}

TEST(BoardTest, KnowsTheCellsAround) {
    Board board;
    board.columns = board.rows = 9;
    EXPECT_THAT(board.neighborCells(0, 0, true), UnorderedElementsAre(Cell{1, 0}, Cell{0, 1}, Cell{1, 1}));
    EXPECT_EQ(board.bombCells(4, 4, false).size(), 24u);
    EXPECT_EQ(board.bombCells(4, 4, true).size(), 48u);
    EXPECT_EQ(board.bombCells(0, 0, true).size(), 15u);

    Board::WaveMap wave;
    const Cell corner[] = {{0, 0}}, ends[] = {{0, 0}, {4, 0}, {50, 0}};
    EXPECT_EQ(Board::numberWaves(corner, wave), 17);
    EXPECT_EQ(wave[3][2], 6);
    EXPECT_EQ(wave[10][10], 0);  // too far
    Board::numberWaves(ends, wave);
    EXPECT_EQ(wave[2][0], 3);
    EXPECT_EQ(wave[4][0], 1);
}
