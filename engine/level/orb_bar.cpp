#include "engine/level/orb_bar.h"

#include "engine/core/change_sprite_by_color.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/power_up_type.h"
#include "engine/level/kw_game_effect.h"

namespace engine {

DESCRIBE(Kw_BarEffectOrb2Control) {
    c.field("bar", &Kw_BarEffectOrb2Control::bar_);
    c.field("colors", &Kw_BarEffectOrb2Control::colors_);
    c.operation("ShowEffect", &Kw_BarEffectOrb2Control::ShowEffect);
}

void Kw_BarEffectOrb2Control::setBarColor() {
    if (!TargetJewel || !bar_) return;
    const size_t color = size_t(GameEnumFunc::colorStrToEnum(TargetJewel->object().tag()));
    if (color < colors_.size()) bar_->color = colors_[color].withAlpha(bar_->color.a);
    reach();
}

void Kw_BarEffectOrb2Control::reach() {
    if (!TargetJewel || !bar_) return;
    const Vec2 way = (TargetJewel->object().position() - object().position()).xy();
    object().setRotation(std::atan2(way.y, way.x) * 180 / pi);
    object().setLocalScale({1, 1});
    bar_->size.x = way.length();  // the picture repeats
    bar_->object().setLocalPosition({way.length() / 2, 0});
}

void Kw_BarEffectOrb2Control::ShowEffect() {
    if (!TargetJewel) return;
    EngineAssetManager& assets = EngineAssetManager::Instance();
    OrbShooting_ = assets.GetGameObject("orbShooting", true);
    if (OrbShooting_) {
        OrbShooting_->setPosition(TargetJewel->object().position());
        OrbShooting_->setActive(true);
    }

    const Kw_Jewel& piece = *TargetJewel;
    Ref<Object> shown;
    std::string_view word;
    switch (piece.powerUpType()) {
        case GameEnum::powerUpType::NONE:
            shown = piece.JewelPic, word = piece.object().tag();
            break;
        case GameEnum::powerUpType::MISSILE:
            shown = piece.missile, word = "missile";
            break;
        case GameEnum::powerUpType::LINE:
            shown = piece.Horizontal ? piece.HorizontalSilver : piece.VerticalSilver;
            word = piece.Horizontal ? "lineH" : "lineV";
            break;
        case GameEnum::powerUpType::BOMB:
            shown = piece.Gold, word = "bomb";
            break;
        default:
            return;
    }
    TargetJewelEffect_ = assets.GetGameObject("orbShooting_TargetGlow", true);
    if (TargetJewelEffect_ && shown) {
        TargetJewelEffect_->setParent(shown.get(), Keep::localPlacement);
        TargetJewelEffect_->setLocalPosition({});
        TargetJewelEffect_->setActive(true);
        if (auto* picture = TargetJewelEffect_->getInChildren<ChangeSpriteByColor>())
            picture->ChangeSprite(word);
    }
    KwGameEffect::vibrate();
}

void Kw_BarEffectOrb2Control::onDisable() {
    if (OrbShooting_) OrbShooting_->setActive(false);
    if (TargetJewelEffect_) {
        TargetJewelEffect_->setParent(nullptr);  // the piece may go, the glow is used again
        TargetJewelEffect_->setActive(false);
    }
    TargetJewel = nullptr;
}

}  // namespace engine
