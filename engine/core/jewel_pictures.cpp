#include "engine/core/jewel_pictures.h"

#include "engine/core/asset_pool.h"
#include "engine/core/power_up_kind.h"
#include "platform/base/log.h"

namespace engine::JewelPictures {

namespace {
using GameEnum::PowerUpType;

// What has no plain colour shows the blue one.
Picture named(std::string_view name, PieceColor color) {
    return Picture(concat(name, colorName(plainOr(color, PieceColor::blue))));
}

}  // namespace

std::string_view shapeOf(PowerUpType powerUp, bool across) {
    const PowerUpKind::Row& kind = PowerUpKind::of(powerUp);
    return across && !kind.pictureAcross.empty() ? kind.pictureAcross : kind.picture;
}

Picture jewelPicture(PieceColor color, PowerUpType powerUp, bool across) {
    const std::string_view shape = shapeOf(powerUp, across);
    if (shape.empty() || !PowerUpKind::of(powerUp).inColors) return Picture(shape);
    return named(concat(shape, '_'), color);
}

Picture flyingDyePicture(PieceColor color) { return named("DyeShootingTexture", color); }
Picture dyeHitPicture(PieceColor color) { return named("DyeHitSprite", color); }

Object* takeShards(PieceColor color) {
    static constexpr std::string_view keys[] = {"ShatterEffectRed",    "ShatterEffectGreen",
                                                "ShatterEffectBlue",   "ShatterEffectPink",
                                                "ShatterEffectYellow", "ShatterEffectOrange"};
    const std::string_view key = keys[int(plainOr(color, PieceColor::blue))];
    return AssetPool::instance().take(key, true);
}

}  // namespace engine::JewelPictures
