// Conversions between the forms a colour takes (item kind in level files, number, name on a piece, level
// target), and fixed facts about members of the shared enumerations.
#pragma once

#include <string_view>

#include "engine/core/game_enum.h"

namespace engine::EnumFacts {

bool isJewel(GameEnum::ItemType v);  // of one colour, or of a random one
bool isJewelCase(GameEnum::ItemType v, GameEnum::PowerUpType upgrade);
bool isResizable(GameEnum::ItemType t);  // a level file may resize its footprint

// By member name or number; None for anything else.
GameEnum::TargetType strToTargetType(std::string_view s);

// Names are "red" to "orange", exactly. Each operation has its own answer for other texts.
std::string_view colorNameOf(GameEnum::ItemType t);          // empty for other kinds
GameEnum::ItemType jewelTypeOrRed(std::string_view s);       // RED_JEWEL for other texts
GameEnum::ItemType jewelTypeOrBlue(std::string_view s);      // BLUE_JEWEL for other texts
GameEnum::JewelColor colorOfItem(GameEnum::ItemType t);      // NONE for other kinds
GameEnum::JewelColor colorOfTarget(GameEnum::TargetType t);  // NONE for other targets
std::string_view colorName(GameEnum::JewelColor color);      // "red" for COUNT and NONE
GameEnum::JewelColor colorByName(std::string_view s);        // blue for other texts
bool isJewelColor(std::string_view s);

// The spending reason of buying a booster; none for other goods.
GameEnum::ConsumeType spendingReasonOf(GameEnum::GoodsType props);
// Goods of a season pass; those of the first season for an unknown one.
GameEnum::GoodsType headOfSeason(int seasonId);
GameEnum::GoodsType frameOfSeason(int seasonId);
bool isFestival(GameEnum::SwitchType t);

}  // namespace engine::EnumFacts
