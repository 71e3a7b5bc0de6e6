#include "engine/pieces/hit_args.h"

#include "engine/pieces/kw_jewel.h"

namespace engine {

namespace {

template <class T>
std::shared_ptr<const T> recordAt(const Payload& payload, int index) {
    return index < payload.size() && !payload[index].isNone() ? payload[index].as<T>() : nullptr;
}

Kw_Jewel* jewelAt(const Payload& payload, int index) {
    return payload[index].isNone() ? nullptr : payload[index].as<Kw_Jewel>();
}

}  // namespace

void pushCellHit(const CellHit& hit) {
    EventSystem::Instance().PushSynchronizationEvent(
        "EVENT_GAMEMANAGER_ONHIT", hit.jewel.get(), hit.column, hit.row, hit.neighbors, hit.powerup,
        hit.is_effect_hit, hit.IsLeavesSpread, hit.IsSetPowerUp, recordValue(hit.skipNeighborPos),
        hit.mortalStrikeIndex, hit.effectIndex);
}

CellHit readCellHit(const Payload& payload) {
    CellHit hit;
    hit.jewel = jewelAt(payload, 0);
    hit.column = payload[1].asInt();
    hit.row = payload[2].asInt();
    hit.neighbors = payload[3].asBool();
    hit.powerup = payload[4].asInt();
    hit.is_effect_hit = payload.get(5, false);
    hit.IsLeavesSpread = payload.get(6, false);
    hit.IsSetPowerUp = payload.get(7, 0);
    hit.skipNeighborPos = recordAt<std::vector<int>>(payload, 8);
    hit.mortalStrikeIndex = payload.get(9, -1);
    hit.effectIndex = payload.get(10, -1);
    return hit;
}

void pushJewelHit(Kw_Jewel& jewel, const JewelHit& hit) {
    EventSystem::Instance().PushSynchronizationEvent(
        "EVENT_JEWEL_BEHIT", &jewel, hit.target.get(), hit.delay, hit.is_double_click, hit.is_movebomb_click,
        hit.is_effect_hit, hit.dontDestory, hit.powerup, hit.horizontal, hit.usePos, hit.IsLeavesSpread,
        hit.IsProcessMatchBomb, hit.IsOrbShooting, hit.ShowCrush, hit.PlaySound, recordValue(hit.missileinfo),
        hit.IsGameOnHit, recordValue(hit.skipNeighborPos), hit.mortalStrikeIndex);
}

std::pair<Kw_Jewel*, JewelHit> readJewelHit(const Payload& payload) {
    JewelHit hit;
    hit.target = jewelAt(payload, 1);
    hit.delay = payload[2].asFloat();
    hit.is_double_click = payload.get(3, false);
    hit.is_movebomb_click = payload.get(4, false);
    hit.is_effect_hit = payload.get(5, false);
    hit.dontDestory = payload.get(6, false);
    hit.powerup = payload.get(7, 0);
    hit.horizontal = payload.get(8, false);
    hit.usePos = payload.get(9, false);
    hit.IsLeavesSpread = payload.get(10, false);
    hit.IsProcessMatchBomb = payload.get(11, false);
    hit.IsOrbShooting = payload.get(12, false);
    hit.ShowCrush = payload.get(13, true);
    hit.PlaySound = payload.get(14, true);
    hit.missileinfo = recordAt<Missileinfo>(payload, 15);
    hit.IsGameOnHit = payload.get(16, true);
    hit.skipNeighborPos = recordAt<std::vector<int>>(payload, 17);
    hit.mortalStrikeIndex = payload.get(18, -1);
    return {jewelAt(payload, 0), hit};
}

}  // namespace engine
