/*
 * Stretches a bar from its own object to a target piece, and follows that piece each frame for as
 * long as it has one. The target has to be set before setBarColor and showEffect, which do nothing
 * without it. showEffect takes a flash and a glow from the pool, and onDisable switches them off
 * again and forgets the target.
 */
#include "engine/level/color_bomb_lightning.h"

#include "engine/core/asset_pool.h"
#include "engine/core/vibration.h"
#include "engine/level/board_effects.h"

namespace engine {

DESCRIBE(ColorBombLightning) {
    c.field("bar", &ColorBombLightning::bar_);
    c.field("colors", &ColorBombLightning::colors_);
    c.operation("ShowEffect", &ColorBombLightning::showEffect);
}

void ColorBombLightning::setBarColor() {
    if (!targetJewel || !bar_) return;
    const size_t color = size_t(plainOr(targetJewel->color, PieceColor::blue));
    // A colour beyond the list leaves the bar as it was. Its own alpha is kept, so a fade isn't
    // undone.
    if (color < colors_.size()) bar_->color = colors_[color].withAlpha(bar_->color.a);
    reach();
}

void ColorBombLightning::reach() {
    if (!targetJewel || !bar_) return;
    const Vec2 way = (targetJewel->object().position() - object().position()).xy();
    // In degrees: a target 3 straight above gives 90, a bar 3 long and its middle at 1.5 along the
    // turned axis.
    object().setRotation(std::atan2(way.y, way.x) * 180 / pi);
    object().setLocalScale({1, 1});
    bar_->size.x = way.length();  // the picture repeats
    bar_->object().setLocalPosition({way.length() / 2, 0});
}

void ColorBombLightning::showEffect() {
    if (!targetJewel) return;
    AssetPool& assets = AssetPool::instance();
    shot_ = assets.take("colorBombShot", true);
    if (shot_) {
        shot_->setPosition(targetJewel->object().position());
        shot_->setActive(true);
    }

    const Jewel& piece = *targetJewel;
    // The glow hangs on the picture that stands for the piece, so it moves along with it.
    Object* shown = piece.hasPowerUp() ? piece.look.powerUpPicture.get() : piece.look.picture.get();
    targetGlow_ = shown ? assets.take("colorBombTargetGlow", true) : nullptr;
    if (targetGlow_) {
        targetGlow_->setParent(shown, Keep::localPlacement);
        targetGlow_->setLocalPosition({});
        targetGlow_->setActive(true);
        if (auto* picture = targetGlow_->getInChildren<SpriteRenderer>())
            picture->picture = piece.look.light();
    }
    vibrate();
}

void ColorBombLightning::onDisable() {
    if (shot_) shot_->setActive(false);
    if (targetGlow_) {
        targetGlow_->setParent(nullptr);  // the piece may go, the glow is used again
        targetGlow_->setActive(false);
    }
    targetJewel = nullptr;
}

}  // namespace engine
