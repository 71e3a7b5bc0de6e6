#include <gmock/gmock.h>

#include "engine/rules/cell_chain.h"

using namespace engine;
using GameEnum::eleDir, GameEnum::moveDir;
using testing::ElementsAre;

TEST(Cell, KeysGoBothWays) {
    EXPECT_EQ(Utils::Coordinate2Int(8, 19), 819);
    EXPECT_EQ(Utils::Int2Coordinate(819), (KwVector2Int{8, 19}));
    EXPECT_EQ(Utils::RopeCoordinate2Int(3, 5, true), 10305);
    EXPECT_EQ(Utils::RopeCoordinate2Int(3, 5, false), 305);
    EXPECT_EQ(Utils::MakeId(2, 3, 5), 20305);
}

TEST(Cell, BoxAroundOffsets) {
    const KwVector2Int square[] = {{0, 0}, {-1, 0}, {0, 1}, {-1, 1}};
    const auto box = DataProcess::GetRect(square);
    EXPECT_THAT((std::array{box.x, box.y, box.width, box.height}), ElementsAre(-1, 0, 1, 1));
}

TEST(CellChain, DirectionsOfTheFourArrows) {
    struct Case {
        eleDir dir, opposite;
        KwVector2Int next, pre, side1, side2;
    };
    const Case cases[] = {
        {eleDir::down, eleDir::up, {0, -1}, {0, 1}, {-1, -1}, {1, -1}},
        {eleDir::up, eleDir::down, {0, 1}, {0, -1}, {1, 1}, {-1, 1}},
        {eleDir::left, eleDir::right, {-1, 0}, {1, 0}, {-1, 1}, {-1, -1}},
        {eleDir::right, eleDir::left, {1, 0}, {-1, 0}, {1, -1}, {1, 1}},
        {eleDir(7), eleDir(7), {0, 0}, {0, 0}, {-1, -1}, {1, -1}},  // a damaged level's arrow
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(int(c.dir));
        EXPECT_EQ(ChainItemInfo::GetNextOffset(c.dir), c.next);
        EXPECT_EQ(ChainItemInfo::GetPreOffet(c.dir), c.pre);
        EXPECT_THAT(ChainItemInfo::GetSideOffset(c.dir), ElementsAre(c.side1, c.side2));
        EXPECT_EQ(ChainItemInfo::GetOppositeDir(c.dir), c.opposite);
        EXPECT_EQ(GravityInfo::IsOppositeDir(c.dir, c.opposite), c.dir != c.opposite);
    }
    EXPECT_FALSE(GravityInfo::IsOppositeDir(eleDir::up, eleDir::left));
}

TEST(CellChain, MoveDirectionToNeighbours) {
    const moveDir around[3][3] = {{moveDir::leftDown, moveDir::left, moveDir::leftUp},
                                  {moveDir::down, moveDir::down, moveDir::up},
                                  {moveDir::rightDown, moveDir::right, moveDir::rightUp}};
    for (int dx = -1; dx <= 1; ++dx)
        for (int dy = -1; dy <= 1; ++dy)
            EXPECT_EQ(ChainItemInfo::GetMoveDir(3, 3, 3 + dx, 3 + dy), around[dx + 1][dy + 1])
                << dx << "," << dy;
    EXPECT_EQ(ChainItemInfo::GetMoveDir(0, 0, 2, 0), moveDir::down);
}

TEST(CellChain, StepPastTheEndOfAChain) {
    GravityInfo end(4, 0, eleDir::down), scratch;
    EXPECT_EQ(GravityInfo::GetFakeNextGravityInfo(end, scratch), &scratch);
    EXPECT_EQ(scratch.cell(), (KwVector2Int{4, -1}));
    EXPECT_EQ(scratch.pre, &end);
    GravityInfo below(4, -1, eleDir::left);
    end.next = &below;
    EXPECT_EQ(GravityInfo::GetFakeNextGravityInfo(end, scratch), &below);
}
