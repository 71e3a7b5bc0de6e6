// The colours of pieces. Level files, saves and tables have the numbers of the six plain ones and of `none`;
// tags, pictures and saves the names.
#pragma once

#include "engine/core/game_enum.h"

namespace engine {

// A colour bomb is of its own; lines, bombs and missiles are of the colour "powerup"; a bubble is "random"
// until it takes a colour. What falls and is no piece has none.
// clang-format off
GAME_ENUM(PieceColor,
    red = 0, green = 1, blue = 2, pink = 3, yellow = 4, orange = 5, colorBomb = 6, none = 7, laser = 8, powerup = 9,
    random = 10)
// clang-format on

inline constexpr int plainColors = 6;  // red to orange

constexpr bool isPlain(PieceColor color) { return unsigned(color) < unsigned(plainColors); }
// Where something must have a plain colour, whatever piece it belongs to.
constexpr PieceColor plainOr(PieceColor color, PieceColor otherwise) {
    return isPlain(color) ? color : otherwise;
}

constexpr std::string_view colorName(PieceColor color) {
    return color == PieceColor::none ? std::string_view() : enumName(color);
}
// None for other texts.
constexpr PieceColor colorByName(std::string_view name) {
    return enumByName<PieceColor>(name).value_or(PieceColor::none);
}

// Of an item or target of one plain colour; none for all others.
PieceColor colorOf(GameEnum::ItemType item);
PieceColor colorOf(GameEnum::TargetType target);
// The piece of that colour, and the target that collects such pieces; NONE and None for colours that aren't
// plain.
GameEnum::ItemType itemOf(PieceColor color);
GameEnum::TargetType targetOf(PieceColor color);

}  // namespace engine
