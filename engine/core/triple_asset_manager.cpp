#include "engine/core/triple_asset_manager.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/power_up_type.h"

namespace engine::TripleAssetManager {

namespace {

using GameEnum::jewelColor;
using GameEnum::powerUpType;

// The first word of a picture's name. CHANGE_COLOR has none of its own.
std::string_view GetJewelPowerUpStr(powerUpType powerUp) {
    switch (powerUp) {
        case powerUpType::NONE:
            return "jewels";
        case powerUpType::LINE:
            return "line";
        case powerUpType::BOMB:
            return "boom";
        case powerUpType::DYE:
            return "dye";
        case powerUpType::MISSILE:
            return "rocket";
        case powerUpType::POW:
            return "pow";
        case powerUpType::DARTS:
            return "darts";
        case powerUpType::FLYTNT:
            return "flytnt";
        default:
            return {};
    }
}

Picture named(std::string name, std::string_view color) { return Picture(name.append(color)); }

}  // namespace

Picture GetJewelSprite(jewelColor color, powerUpType powerUp, std::string_view name, bool HorizontalSilver) {
    std::string_view word = GetJewelPowerUpStr(powerUp);
    if (word.empty() && powerUp != powerUpType::CHANGE_COLOR) return {};
    if (name.empty()) {
        if (powerUp == powerUpType::LINE) return Picture(HorizontalSilver ? "line2" : "line");
        if (powerUp == powerUpType::BOMB) return Picture(word);
        name = word;
    }
    return named(std::string(name) + '_', GameEnumFunc::colorEnumToStr(color));
}

Picture GetDyeShootingSprite(jewelColor color) {
    return named("DyeShootingTexture", GameEnumFunc::colorEnumToStr(color));
}
Picture GetDyeHitSprite(std::string_view colorName) { return named("DyeHitSprite", colorName); }

Object* GetPooledJewelShatter(std::string_view colorName) {
    static constexpr std::string_view keys[] = {"ShatterEffectRed",    "ShatterEffectGreen",
                                                "ShatterEffectBlue",   "ShatterEffectPink",
                                                "ShatterEffectYellow", "ShatterEffectOrange"};
    const std::string_view key = keys[int(GameEnumFunc::colorStrToEnum(colorName))];
    return EngineAssetManager::Instance().GetGameObject(key, true);
}

}  // namespace engine::TripleAssetManager
