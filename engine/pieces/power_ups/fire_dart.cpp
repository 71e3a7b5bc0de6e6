// A dart flies off to a target, which the game chooses.
#include "engine/core/change_sprite_by_color.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/launch.h"
#include "engine/pieces/power_ups/power_up_effect.h"

namespace engine {

namespace {

Sequence fireDart(Kw_Jewel& piece, JewelHit hit) {
    noteLaunch();
    if (Object* dart = EngineAssetManager::Instance().GetGameObject("dartsFlyEffectPrefab", true)) {
        dart->setPosition(piece.object().position());
        dart->setActive(true);
        if (auto* picture = dart->getInChildren<ChangeSpriteByColor>(true))
            picture->ChangeSprite(piece.color);
        push("EVENT_DARTS_ATTACK", dart, game().Level_GetLeavesSpreadAtLocation(piece.column, piece.row));
    }
    piece.DestroyJewel(hit.dontDestory);
    co_return;
}

const PowerUpEffect dart(Kind::DARTS, fireDart);

}  // namespace

}  // namespace engine
