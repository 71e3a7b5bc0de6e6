// What power-ups share that fly off to a target. Not for headers.
#pragma once

#include "engine/pieces/jewel_shorthands.h"

namespace engine {

inline MissileInfo infoOr(const JewelHit& hit, GameEnum::MissileType type, PieceColor color) {
    return hit.missileInfo.value_or(MissileInfo{type, color});
}

}  // namespace engine
