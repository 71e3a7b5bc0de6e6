#include "game/hud/flying_picture.h"

#include "engine/core/asset_pool.h"
#include "engine/core/jewel_pictures.h"
#include "engine/core/power_up_type.h"
#include "platform/base/log.h"

namespace game {

DESCRIBE(FlyingPicture) { c.field("targetPicture", &FlyingPicture::targetPicture_); }

void FlyingPicture::setPicture(std::string_view target, Picture own) {
    using engine::AssetPool;
    if (!targetPicture_) return;
    Picture picture = std::move(own);
    if (engine::isPlain(engine::colorByName(target))) {
        picture = AssetPool::picture(concat("collectJewelIcon_", target));
        if (!picture)
            picture = engine::JewelPictures::jewelPicture(engine::colorByName(target),
                                                          engine::GameEnum::PowerUpType::none);
    }
    if (!picture) picture = AssetPool::picture(concat("FlyTarget_", target));
    if (!picture) picture = AssetPool::picture(concat("TargetIcon_", target));
    if (picture) targetPicture_->picture = picture;
}

}  // namespace game
