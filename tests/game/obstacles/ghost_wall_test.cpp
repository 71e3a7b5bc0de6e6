// Ghost walls: what goes to them, in which order, and what they free.
#include "engine/board/collected_part.h"
#include "engine/board/laid_element.h"
#include "engine/board/live_level.h"
#include "engine/level/level_game.h"
#include "game/element_rules/elements.h"
#include "game/hud/collect_flights.h"
#include "items/ghostWall_type.h"
#include "tests/game/placed_obstacles.h"

using namespace engine;
using namespace game;

class GhostWalls : public PlacedObstacles {
  protected:
    // What each still waits for, in their order.
    static std::string wanted() {
        std::string numbers;
        for (const LaidElement* wall : Elements::live().all<LaidElement>(ItemTypes::ghostWall))
            numbers +=
                platform::concat(numbers.empty() ? "" : " ", wall->stateData().getInt("TargetNum", -1));
        return numbers;
    }
    // A plain piece is collected that often, and stays where it is.
    void collect(PieceColor color, int times = 1) {
        Jewel& piece = *at(0, 0);
        piece.setColor(color);
        for (int i = 0; i < times; ++i) LevelGame::current().collectPiece(piece, colorName(color));
        runSeconds(3);
    }
};

TEST_F(GhostWalls, TakeWhatNoTargetNeedsOneAfterTheOther) {
    open(9192);
    settle();
    EXPECT_EQ(wanted(), "6 5 6");
    collect(PieceColor::red);
    EXPECT_EQ(wanted(), "6 5 6");
    Block* crate = liveBoard().middleBlockAt(2, 6);
    crate->object().get<CollectedPart>()->collect();
    collect(PieceColor::blue, 2);
    EXPECT_EQ(wanted(), "4 4 6");
    collect(PieceColor::blue, 3);
    ASSERT_TRUE(liveBoard().isCovered(1, 1));

    // More than the first one needs, which frees its cells.
    collect(PieceColor::blue, 3);
    EXPECT_EQ(wanted(), "4 4");
    EXPECT_FALSE(liveBoard().isCovered(1, 1));
    EXPECT_TRUE(liveBoard().isCovered(6, 1));
}

TEST_F(GhostWalls, HoldTheBoardUntilAllHasArrived) {
    open(9192);
    settle();
    Jewel* piece = at(0, 0);
    piece->changeColor(PieceColor::blue);
    EXPECT_TRUE(controller().isPlayersTurn());
    piece->destroyJewel();
    EXPECT_TRUE(liveLevel().isAnythingInAir());
    settle();
    EXPECT_EQ(wanted(), "5 5 6");
}

TEST_F(GhostWalls, DontLetTheScreenMoveOnFromRocksBelowThem) {
    open(9196);
    settle();
    EXPECT_EQ(liveBoard().bottom, 9);
    EXPECT_TRUE(liveBoard().isScreenHeld());
}
