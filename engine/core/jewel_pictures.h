// The pictures of pieces, by colour and power-up, and what appears in the colour of a piece.
#pragma once

#include <string_view>

#include "engine/core/game_enum.h"
#include "platform/scene/object.h"

namespace engine::JewelPictures {

using namespace platform;

// "jewels_red", "rocket_blue"; lines and bombs look the same in all colours. `name` asks for another picture
// of the kind: "dualrocket", "dyestar", "change". None for power-ups that are drawn by their template alone.
Picture jewelPicture(GameEnum::JewelColor color, GameEnum::PowerUpType powerUp, std::string_view name = {},
                     bool horizontalSilver = false);
Picture flyingDyePicture(GameEnum::JewelColor color);
Picture dyeHitPicture(std::string_view colorName);

// The shards of a piece, switched off (AssetPool::take).
Object* takeShards(std::string_view colorName);

}  // namespace engine::JewelPictures
