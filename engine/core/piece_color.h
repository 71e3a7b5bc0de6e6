// The colours of pieces as numbers, for rules that compare them by the thousand. Pieces carry the colour as a
// text, which is also their tag: the six colour names, or a word for pieces without a colour of their own.
#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

enum class PieceColor : uint8_t {
    red,
    green,
    blue,
    pink,
    yellow,
    orange,  // with the numbers of GameEnum::JewelColor
    orb,     // a colour bomb
    laser,
    powerUp,  // lines, bombs and missiles
    random,
    none,  // no piece, or a text that is no colour
};

constexpr std::string_view pieceColorName(PieceColor color) {
    constexpr std::string_view names[] = {"red", "green", "blue",    "pink",   "yellow", "orange",
                                          "orb", "laser", "powerup", "random", ""};
    return names[int(color)];
}

constexpr PieceColor pieceColorByName(std::string_view name) {
    if (name.empty()) return PieceColor::none;
    for (int i = 0; i < int(PieceColor::none); ++i)
        if (const std::string_view known = pieceColorName(PieceColor(i)); known[0] == name[0] && known == name)
            return PieceColor(i);
    return PieceColor::none;
}

}  // namespace engine
