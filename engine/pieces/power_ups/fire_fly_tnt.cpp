// Flying dynamite takes off here; what it does where it lands is in engine/pieces/fly_tnt.h.
#include "engine/core/engine_asset_manager.h"
#include "engine/core/triple_asset_manager.h"
#include "engine/level/game_manager.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/launch.h"
#include "engine/pieces/power_ups/power_up_effect.h"

namespace engine {

namespace {

Sequence fireFlyTNT(Kw_Jewel& piece, JewelHit hit) {
    const auto info = infoOr(hit, GameEnum::missileType::FLYTNT_NORMAL, piece.color);
    for (int i = 0; i < piece.flyTntCount; ++i) {
        if (i > 0) co_await seconds(GameManager::betweenShots);
        noteLaunch();
        Object* tnt = EngineAssetManager::Instance().GetGameObject("flyTNTEffectPrefab", false);
        if (!tnt) continue;
        if (auto* picture = tnt->getInChildren<SpriteRenderer>(true))
            picture->picture =
                TripleAssetManager::GetJewelSprite(GameEnumFunc::colorStrToEnum(piece.color), Kind::FLYTNT);
        tnt->setPosition(piece.object().position());
        push("EVENT_MISSILE_ATTACK", tnt, game().Level_GetLeavesSpreadAtLocation(piece.column, piece.row),
             recordValue(info));
    }
    piece.DestroyJewel(hit.dontDestory);
}

const PowerUpEffect flyTnt(Kind::FLYTNT, fireFlyTNT);

}  // namespace

}  // namespace engine
