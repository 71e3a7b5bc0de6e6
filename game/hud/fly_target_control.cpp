#include "game/hud/fly_target_control.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/power_up_type.h"
#include "engine/core/triple_asset_manager.h"
#include "game/player/rozoza_dori_data.h"
#include "platform/base/log.h"

namespace game {

DESCRIBE(FlyTargetControl) { c.field("targetPic", &FlyTargetControl::targetPic_); }

void FlyTargetControl::SetTargetPic(std::string_view Pic, int exValue) {
    using engine::EngineAssetManager;
    if (!targetPic_) return;
    Picture picture;
    if (engine::GameEnumFunc::IsJewelColor(Pic)) {
        picture = EngineAssetManager::GetSprite(
            RozozaDoriData::Instance().AssetGetJewelSpriteABstring(concat("collectJewelIcon_", Pic)));
        if (!picture)
            picture = engine::TripleAssetManager::GetJewelSprite(engine::GameEnumFunc::colorStrToEnum(Pic),
                                                                 engine::GameEnum::powerUpType::NONE);
    } else {
        picture = EngineAssetManager::GetSprite(concat("FlyTarget_", Pic, "_", exValue));
        if (!picture) picture = EngineAssetManager::GetSprite(concat("FlyTarget_", Pic));
        if (!picture) picture = EngineAssetManager::GetSprite(concat("TargetIcon_", Pic));
    }
    if (picture) targetPic_->picture = picture;
}

}  // namespace game
