// What breaks as plain pieces do.
#include "engine/core/power_up_kind.h"
#include "engine/core/power_up_type.h"

namespace engine {

namespace {

using Kind = GameEnum::PowerUpType;

const PowerUpKind none({.type = Kind::none,
                        .picture = "jewels",
                        .inColors = true,
                        .clip = {},
                        .sign = '.',
                        .scores = true,
                        .pause = 0,
                        .rank = 0});
const PowerUpKind laser(
    {.type = Kind::laserGun, .picture = "laser", .sign = '.', .ownColor = PieceColor::laser});
const PowerUpKind bubble(
    {.type = Kind::bubble, .picture = "change", .inColors = true, .sign = '?', .canBeMade = false});

}  // namespace

}  // namespace engine
