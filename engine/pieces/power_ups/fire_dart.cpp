// A dart flies off to a target, which the game chooses.
#include "engine/core/asset_pool.h"
#include "engine/core/picture_by_color.h"
#include "engine/level/level_game.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/launch.h"

namespace engine {

namespace {

Sequence fireDart(Jewel& piece, JewelHit hit) {
    if (Object* dart = AssetPool::instance().take("dartsFlyEffectPrefab", true)) {
        dart->setPosition(piece.object().position());
        dart->setActive(true);
        if (auto* picture = dart->getInChildren<PictureByColor>(true)) picture->changeSprite(piece.color);
        LevelGame::current().throwDart(dart, LevelGame::current().hasLeavesAt(piece.column, piece.row));
    }
    piece.destroyJewel(hit.keepsPiece);
    co_return;
}

const PowerUpKind dart({.type = Kind::dart,
                        .fire = fireDart,
                        .picture = "darts",
                        .inColors = true,
                        .size = 0.8f,
                        .sign = '/',
                        .target = "darts",
                        .worth = {.use = 660},
                        .isMark = true,
                        .staysAtEnd = true});

}  // namespace

}  // namespace engine
