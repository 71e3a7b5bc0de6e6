// The pictures of pieces, by colour and power-up, and what appears in the colour of a piece.
#pragma once

#include <string_view>

#include "engine/core/game_enum.h"
#include "platform/scene/object.h"

namespace engine::JewelPictures {

using namespace platform;

// "jewels_red", "rocket_blue", as the kind's record says; lines and bombs look the same in all colours.
// `across` is for lines, `twofold` for missiles that fly in pairs. None for a kind without a picture.
Picture jewelPicture(GameEnum::JewelColor color, GameEnum::PowerUpType powerUp = {}, bool across = false,
                     bool twofold = false);
std::string_view shapeOf(GameEnum::PowerUpType powerUp, bool across,
                         bool twofold);  // its name without the colour
Picture flyingDyePicture(GameEnum::JewelColor color);
Picture dyeHitPicture(std::string_view colorName);

// The shards of a piece, switched off (AssetPool::take).
Object* takeShards(std::string_view colorName);

}  // namespace engine::JewelPictures
