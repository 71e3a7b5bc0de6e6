#include "game/hud/flying_picture.h"

#include "engine/core/asset_pool.h"
#include "engine/core/jewel_pictures.h"
#include "engine/core/power_up_type.h"
#include "platform/base/log.h"

namespace game {

DESCRIBE(FlyingPicture) { c.field("targetPicture", &FlyingPicture::targetPicture_); }

void FlyingPicture::setPicture(std::string_view flyingPicture, int variant) {
    using engine::AssetPool;
    if (!targetPicture_) return;
    Picture picture;
    if (engine::isPlain(engine::colorByName(flyingPicture))) {
        picture = AssetPool::picture(concat("collectJewelIcon_", flyingPicture));
        if (!picture)
            picture = engine::JewelPictures::jewelPicture(engine::colorByName(flyingPicture),
                                                          engine::GameEnum::PowerUpType::none);
    } else {
        picture = AssetPool::picture(concat("FlyTarget_", flyingPicture, "_", variant));
        if (!picture) picture = AssetPool::picture(concat("FlyTarget_", flyingPicture));
        if (!picture) picture = AssetPool::picture(concat("TargetIcon_", flyingPicture));
    }
    if (picture) targetPicture_->picture = picture;
}

}  // namespace game
