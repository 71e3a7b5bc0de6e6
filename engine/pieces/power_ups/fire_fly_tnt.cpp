// Flying dynamite takes off here; what it does where it lands is in engine/pieces/fly_tnt.h.
#include "engine/core/asset_pool.h"
#include "engine/core/jewel_pictures.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_game.h"
#include "engine/level/parts/effects.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/launch.h"

namespace engine {

namespace {

Sequence fireFlyTNT(Jewel& piece, JewelHit hit) {
    const auto info = infoOr(hit, GameEnum::MissileType::flyTntNormal, piece.color);
    for (int i = 0; i < hit.shots; ++i) {
        if (i > 0) co_await seconds(LevelEffects::betweenShots);
        Object* tnt = AssetPool::instance().take("flyTNTEffectPrefab", false);
        if (!tnt) continue;
        if (auto* picture = tnt->getInChildren<SpriteRenderer>(true))
            picture->picture = JewelPictures::jewelPicture(piece.color, Kind::dynamite);
        tnt->setPosition(piece.object().position());
        LevelGame::current().flyMissile(tnt, LevelGame::current().hasLeavesAt(piece.column, piece.row), info);
    }
    piece.destroyJewel(hit.keepsPiece);
}

const PowerUpKind flyTnt({.type = Kind::dynamite,
                          .fire = fireFlyTNT,
                          .picture = "flytnt",
                          .inColors = true,
                          .sign = '%',
                          .staysAtEnd = true,
                          .needsFreePiece = true});

}  // namespace

}  // namespace engine
