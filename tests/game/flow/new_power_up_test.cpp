// A kind of power-up is its record and nothing else: no table or list of the game knows this one.
#include <gtest/gtest.h>

#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/core/power_up_kind.h"
#include "engine/core/power_up_type.h"
#include "engine/level/parts/effects.h"
#include "engine/level/parts/swaps.h"
#include "tests/game/played_level.h"

using namespace engine;

namespace {

constexpr auto corners = GameEnum::PowerUpType::timeBomb;  // a number that no kind has

Sequence clearCorners(Jewel& piece, JewelHit hit) {
    const Cell cell = piece.currentCell();
    for (const Cell way : {Cell{1, 1}, {1, -1}, {-1, 1}, {-1, -1}})
        LevelController::current->effects.hitOneCell(&piece, cell.x + way.x, cell.y + way.y,
                                                     hit.spreadsLeaves, -1);
    co_await seconds(0.1);
    piece.destroyJewel(hit.keepsPiece);
}

const PowerUpKind record(
    {.type = corners, .fire = clearCorners, .picture = "boom", .sign = '+', .taps = true});

}  // namespace

class NewPowerUp : public PlayedLevel {
  protected:
    void SetUp() override {
        openWithOneYellow();
        at(2, 2).setPowerUp(corners, false);
        runSeconds(0.5);
    }
    Jewel& at(int c, int r) { return *liveBoard().openJewelAt(c, r); }
};

TEST_F(NewPowerUp, GoesOffWhenItIsSwapped) {
    const LifeRef<Jewel> powerUp = &at(2, 2), corner = &at(1, 4), beside = &at(4, 3);
    controller().swaps.swap(at(2, 2), at(2, 3), false);
    runSeconds(1);
    EXPECT_FALSE(powerUp);
    EXPECT_FALSE(corner);
    EXPECT_TRUE(beside);
}

TEST_F(NewPowerUp, IsSavedWithItsLevel) {
    LevelSaver& save = LevelSaver::instance();
    save.isEnabled = true;
    save.takeLevelSnapshot(controller());
    const ElementSaveData* saved = save.levelSaveData.elementAt(GameEnum::CellLayer::middleJewel, 2, 2);
    ASSERT_TRUE(saved);
    const LevelCell again = liveBoard().levelData->createFromSave(2, 2, {nullptr, saved, nullptr});
    ASSERT_TRUE(again.jewel());
    EXPECT_EQ(again.jewel()->powerUp(), corners);
    EXPECT_TRUE(again.jewel()->canBeTapped());
}
