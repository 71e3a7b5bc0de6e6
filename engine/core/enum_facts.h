// Fixed facts about members of the shared enumerations. What colours have is in piece_color.h.
#pragma once

#include <string_view>

#include "engine/core/game_enum.h"

namespace engine::EnumFacts {

bool isJewel(GameEnum::ItemType v);  // of one colour, or of a random one
bool isJewelCase(GameEnum::ItemType v, GameEnum::PowerUpType upgrade);
bool isResizable(GameEnum::ItemType t);  // a level file may resize its footprint

// By member name or number; none for anything else.
GameEnum::TargetType targetByName(std::string_view s);

}  // namespace engine::EnumFacts
