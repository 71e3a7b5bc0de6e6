// What power-ups share that fly off to a target. Not for headers.
#pragma once

#include "engine/pieces/jewel_shorthands.h"

namespace engine {

inline std::shared_ptr<const MissileInfo> infoOr(const JewelHit& hit, GameEnum::MissileType type,
                                                 PieceColor color) {
    if (hit.missileInfo) return hit.missileInfo;
    auto info = std::make_shared<MissileInfo>();
    info->type = type;
    info->color = color;
    return info;
}

}  // namespace engine
