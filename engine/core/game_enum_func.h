// Conversions between the forms a colour takes (item kind in level files, number, name on a piece, level
// target), and fixed facts about members of the shared enumerations.
#pragma once

#include <string_view>

#include "engine/core/game_enum.h"

namespace engine::GameEnumFunc {

bool IsJewel(GameEnum::itemType v);  // of one colour, or of a random one
bool IsJewelCase(GameEnum::itemType v, GameEnum::powerUpType upgrade);
bool IsJewelWhichPicInAtlas(GameEnum::powerUpType upgrade);
bool IsChangeAbleSize(GameEnum::itemType t);  // a level file may resize its footprint

// By member name or number; None for anything else.
GameEnum::TargetType strToTargetType(std::string_view s);

// Names are "red" to "orange", exactly. Each operation has its own answer for other texts.
std::string_view GetStrByItemType(GameEnum::itemType t);                 // empty for other kinds
GameEnum::itemType GetItemTypeByJewelColor(std::string_view s);          // RED_JEWEL for other texts
GameEnum::itemType GetItemTypeByColor(std::string_view s);               // BLUE_JEWEL for other texts
GameEnum::jewelColor GetJewelColorByItemType(GameEnum::itemType t);      // NONE for other kinds
GameEnum::jewelColor GetJewelColorByTargetType(GameEnum::TargetType t);  // NONE for other targets
std::string_view colorEnumToStr(GameEnum::jewelColor color);             // "red" for COUNT and NONE
GameEnum::jewelColor colorStrToEnum(std::string_view s);                 // blue for other texts
bool IsJewelColor(std::string_view s);

// What a cleared piece of that kind, or a match that makes one, adds to the score.
int GetScoreByPowerUpType(GameEnum::powerUpType t);
// The spending reason of buying a booster; none for other goods.
GameEnum::ConsumeType GetConsume(GameEnum::propsType props);
// Goods of a season pass; those of the first season for an unknown one.
GameEnum::propsType GetCurHeadIcon(int seasonId);
GameEnum::propsType GetCurFrame(int seasonId);
bool IsFestival(GameEnum::switchType t);

}  // namespace engine::GameEnumFunc
