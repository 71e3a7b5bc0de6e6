#include <gmock/gmock.h>

#include "engine/rules/cell_chain.h"

using namespace engine;
using GameEnum::Direction4, GameEnum::Direction8;
using testing::ElementsAre;

TEST(Cell, KeysGoBothWays) {
    EXPECT_EQ(CellMath::cellKey(8, 19), 819);
    EXPECT_EQ(CellMath::cellOfKey(819), (Cell{8, 19}));
    EXPECT_EQ(CellMath::ropeKey(3, 5, true), 10305);
    EXPECT_EQ(CellMath::ropeKey(3, 5, false), 305);
    EXPECT_EQ(CellMath::makeId(2, 3, 5), 20305);
}

TEST(Cell, BoxAroundOffsets) {
    const Cell square[] = {{0, 0}, {-1, 0}, {0, 1}, {-1, 1}};
    const auto box = CellMath::boxAround(square);
    EXPECT_THAT((std::array{box.x, box.y, box.width, box.height}), ElementsAre(-1, 0, 1, 1));
}

TEST(CellChain, DirectionsOfTheFourArrows) {
    struct Case {
        Direction4 dir, opposite;
        Cell next, pre, side1, side2;
    };
    const Case cases[] = {
        {Direction4::down, Direction4::up, {0, -1}, {0, 1}, {-1, -1}, {1, -1}},
        {Direction4::up, Direction4::down, {0, 1}, {0, -1}, {1, 1}, {-1, 1}},
        {Direction4::left, Direction4::right, {-1, 0}, {1, 0}, {-1, 1}, {-1, -1}},
        {Direction4::right, Direction4::left, {1, 0}, {-1, 0}, {1, -1}, {1, 1}},
        {Direction4(7), Direction4(7), {0, 0}, {0, 0}, {-1, -1}, {1, -1}},  // a damaged level's arrow
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(int(c.dir));
        EXPECT_EQ(ChainLink::nextOffset(c.dir), c.next);
        EXPECT_EQ(ChainLink::previousOffset(c.dir), c.pre);
        EXPECT_THAT(ChainLink::sideOffsets(c.dir), ElementsAre(c.side1, c.side2));
        EXPECT_EQ(ChainLink::oppositeDirection(c.dir), c.opposite);
        EXPECT_EQ(GravityLink::areOpposite(c.dir, c.opposite), c.dir != c.opposite);
    }
    EXPECT_FALSE(GravityLink::areOpposite(Direction4::up, Direction4::left));
}

TEST(CellChain, MoveDirectionToNeighbours) {
    const Direction8 around[3][3] = {{Direction8::leftDown, Direction8::left, Direction8::leftUp},
                                     {Direction8::down, Direction8::down, Direction8::up},
                                     {Direction8::rightDown, Direction8::right, Direction8::rightUp}};
    for (int dx = -1; dx <= 1; ++dx)
        for (int dy = -1; dy <= 1; ++dy)
            EXPECT_EQ(ChainLink::directionBetween(3, 3, 3 + dx, 3 + dy), around[dx + 1][dy + 1])
                << dx << "," << dy;
    EXPECT_EQ(ChainLink::directionBetween(0, 0, 2, 0), Direction8::down);
}

TEST(CellChain, StepPastTheEndOfAChain) {
    GravityLink end(4, 0, Direction4::down), scratch;
    EXPECT_EQ(GravityLink::nextOrBeyond(end, scratch), &scratch);
    EXPECT_EQ(scratch.cell(), (Cell{4, -1}));
    EXPECT_EQ(scratch.previous, &end);
    GravityLink below(4, -1, Direction4::left);
    end.next = &below;
    EXPECT_EQ(GravityLink::nextOrBeyond(end, scratch), &below);
}
