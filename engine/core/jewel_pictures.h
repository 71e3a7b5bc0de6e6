// The pictures of pieces, by colour and power-up, and what appears in the colour of a piece.
#pragma once

#include <string_view>

#include "engine/core/game_enum.h"
#include "engine/core/piece_color.h"
#include "platform/scene/object.h"

namespace engine::JewelPictures {

// "jewels_red", "rocket_blue", as the kind's record says; lines and bombs look the same in all colours.
// `across` is for lines. None for a kind without a picture.
Picture jewelPicture(PieceColor color, GameEnum::PowerUpType powerUp = {}, bool across = false);
std::string_view shapeOf(GameEnum::PowerUpType powerUp, bool across);  // its name without the colour
Picture flyingDyePicture(PieceColor color);
Picture dyeHitPicture(PieceColor color);

// The shards of a piece, switched off (AssetPool::take).
Object* takeShards(PieceColor color);

}  // namespace engine::JewelPictures
