// What power-ups share that fly off to a target. Not for headers.
#pragma once

#include "engine/pieces/jewel_shorthands.h"
#include "platform/base/clock.h"

namespace engine {

// Until it has landed somewhere, the board doesn't count as settled.
inline void noteLaunch() {
    KwMapData& map = KwMapData::Instance();
    map.lastFlyEleTime = gameClock().now();
    ++map.flyingEleCount;
}

inline std::shared_ptr<const Missileinfo> infoOr(const JewelHit& hit, GameEnum::missileType type,
                                                 std::string_view color) {
    if (hit.missileinfo) return hit.missileinfo;
    auto info = std::make_shared<Missileinfo>();
    info->type = type;
    info->color = color;
    return info;
}

}  // namespace engine
