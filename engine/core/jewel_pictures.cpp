#include "engine/core/asset_pool.h"
#include "engine/core/enum_facts.h"
#include "engine/core/jewel_pictures.h"
#include "engine/core/power_up_type.h"

namespace engine::JewelPictures {

namespace {

using GameEnum::JewelColor;
using GameEnum::PowerUpType;

// The first word of a picture's name. CHANGE_COLOR has none of its own.
std::string_view powerUpWord(PowerUpType powerUp) {
    switch (powerUp) {
        case PowerUpType::NONE:
            return "jewels";
        case PowerUpType::LINE:
            return "line";
        case PowerUpType::BOMB:
            return "boom";
        case PowerUpType::DYE:
            return "dye";
        case PowerUpType::MISSILE:
            return "rocket";
        case PowerUpType::POW:
            return "pow";
        case PowerUpType::DARTS:
            return "darts";
        case PowerUpType::FLYTNT:
            return "flytnt";
        default:
            return {};
    }
}

Picture named(std::string name, std::string_view color) { return Picture(name.append(color)); }

}  // namespace

Picture jewelPicture(JewelColor color, PowerUpType powerUp, std::string_view name, bool horizontalSilver) {
    std::string_view word = powerUpWord(powerUp);
    if (word.empty() && powerUp != PowerUpType::CHANGE_COLOR) return {};
    if (name.empty()) {
        if (powerUp == PowerUpType::LINE) return Picture(horizontalSilver ? "line2" : "line");
        if (powerUp == PowerUpType::BOMB) return Picture(word);
        name = word;
    }
    return named(std::string(name) + '_', EnumFacts::colorName(color));
}

Picture flyingDyePicture(JewelColor color) {
    return named("DyeShootingTexture", EnumFacts::colorName(color));
}
Picture dyeHitPicture(std::string_view colorName) { return named("DyeHitSprite", colorName); }

Object* takeShards(std::string_view colorName) {
    static constexpr std::string_view keys[] = {"ShatterEffectRed",    "ShatterEffectGreen",
                                                "ShatterEffectBlue",   "ShatterEffectPink",
                                                "ShatterEffectYellow", "ShatterEffectOrange"};
    const std::string_view key = keys[int(EnumFacts::colorByName(colorName))];
    return AssetPool::instance().take(key, true);
}

}  // namespace engine::JewelPictures
