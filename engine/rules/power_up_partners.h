// Which power-ups go off together when they are swapped. How they do it is in engine/pieces/power_up_pairs.cpp.
#pragma once

#include <span>

#include "engine/core/power_up_type.h"

namespace engine {

namespace detail {
using enum GameEnum::PowerUpType;
inline constexpr std::array partnersOfLine{bomb, line, missile, dynamite};
inline constexpr std::array partnersOfBomb{line, bomb, missile, dynamite};
}  // namespace detail

// In the order in which moves with them are listed. Colour bombs and dyes aren't here: they go with any piece.
constexpr std::span<const GameEnum::PowerUpType> partnersOf(GameEnum::PowerUpType kind) {
    using enum GameEnum::PowerUpType;
    if (kind == bomb) return detail::partnersOfBomb;
    if (kind == line || kind == missile || kind == dynamite) return detail::partnersOfLine;
    return {};
}

}  // namespace engine
