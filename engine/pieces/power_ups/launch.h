// What power-ups share that fly off to a target. Not for headers.
#pragma once

#include "engine/board/live_level.h"
#include "engine/pieces/jewel_shorthands.h"
#include "platform/base/clock.h"

namespace engine {

// Until it has landed somewhere, the board doesn't count as settled.
inline void noteLaunch() {
    LiveLevel& live = liveLevel();
    live.holds.lastMissile = gameClock().now();
    ++live.holds.missiles;
}

inline std::shared_ptr<const MissileInfo> infoOr(const JewelHit& hit, GameEnum::MissileType type,
                                                 PieceColor color) {
    if (hit.missileInfo) return hit.missileInfo;
    auto info = std::make_shared<MissileInfo>();
    info->type = type;
    info->color = color;
    return info;
}

}  // namespace engine
