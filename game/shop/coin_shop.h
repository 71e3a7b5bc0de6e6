// The coin shop (UI/Shop/ShopWin) as all windows see it in which something costs coins.
#pragma once

#include <string_view>

#include "engine/core/game_enum.h"
#include "platform/scene/object.h"

namespace game::CoinShop {

// Whether coins can be had here at all.
bool sells();
platform::Object* window();  // while it is open
// Opens it, once. Where it has nothing to sell a message says that coins are missing.
platform::Object* open(std::string_view canvas = "CanvasH");
// Takes coins for something that the caller gives in the same frame. False when there are too few: then the
// shop opens.
bool pay(int coins, engine::GameEnum::ConsumeType what);

}  // namespace game::CoinShop
