// What the level controller shows beside the board's own effects.
#include "engine/core/asset_pool.h"
#include "engine/level/board_effects.h"
#include "engine/level/level_controller.h"
#include "engine/pieces/jewel.h"

namespace engine {

void LevelController::vibrate(int kind) { BoardEffects::vibrate(kind); }

// The light sits halfway between the two cells. From column 3 to column 4 it moves half a unit to
// the right and stays unturned; a swap within a column turns it by 90 degrees.
void LevelController::showSwapEffect(Jewel& target, int destinationColumn, int destinationRow) {
    Object* light = AssetPool::instance().take("SwipEffect", true);
    if (!light) return;
    const Vec2 way{float(destinationColumn - target.column), float(destinationRow - target.row)};
    // Switched off while it is moved, so that it starts afresh in its new place.
    light->setActive(false);
    light->setPosition(target.object().position() + Vec3(way * 0.5f));
    light->setRotation(way.x == 0 ? 90 : 0);
    light->setActive(true);
}

// moveType must be 0 to 7, clockwise from up, so 2 is right. Without a resting piece in the cell
// nothing plays.
void LevelController::nudgeJewel(int column, int row, int moveType) {
    static constexpr std::string_view moveClips[] = {"JewelUp_A",        "JewelUpRight_A", "JewelRight_A",
                                                     "JewelRightDown_A", "JewelDown_A",    "JewelLeftDown_A",
                                                     "JewelLeft_A",      "JewelLeftUp_A"};
    const Jewel* jewel = jewelPool->restingJewelAt(column, row);
    if (jewel && jewel->clipPlayer) jewel->clipPlayer->play(moveClips[moveType]);
}

}  // namespace engine
