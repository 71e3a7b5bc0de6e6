#include "engine/pieces/hit_args.h"

#include "engine/pieces/jewel.h"

namespace engine {

namespace {

template <class T>
std::shared_ptr<const T> recordAt(const Payload& payload, int index) {
    return index < payload.size() && !payload[index].isNone() ? payload[index].as<T>() : nullptr;
}

Jewel* jewelAt(const Payload& payload, int index) {
    return payload[index].isNone() ? nullptr : payload[index].as<Jewel>();
}

}  // namespace

void pushCellHit(const CellHit& hit) {
    EventSystem::instance().sendNow("EVENT_GAMEMANAGER_ONHIT", hit.jewel.get(), hit.column, hit.row,
                                    hit.neighbors, hit.powerUp, hit.byEffect, hit.spreadsLeaves,
                                    hit.powerUpToMake, recordValue(hit.skippedNeighbors),
                                    hit.mortalStrikeIndex, hit.effectIndex);
}

CellHit readCellHit(const Payload& payload) {
    CellHit hit;
    hit.jewel = jewelAt(payload, 0);
    hit.column = payload[1].asInt();
    hit.row = payload[2].asInt();
    hit.neighbors = payload[3].asBool();
    hit.powerUp = payload[4].asInt();
    hit.byEffect = payload.get(5, false);
    hit.spreadsLeaves = payload.get(6, false);
    hit.powerUpToMake = payload.get(7, 0);
    hit.skippedNeighbors = recordAt<std::vector<int>>(payload, 8);
    hit.mortalStrikeIndex = payload.get(9, -1);
    hit.effectIndex = payload.get(10, -1);
    return hit;
}

void pushJewelHit(Jewel& jewel, const JewelHit& hit) {
    EventSystem::instance().sendNow(
        "EVENT_JEWEL_BEHIT", &jewel, hit.target.get(), hit.delay, hit.isDoubleTap, hit.evenIfLocked,
        hit.byEffect, hit.dontDestroy, hit.powerUp, hit.horizontal, hit.firesFromTarget, hit.spreadsLeaves,
        hit.firedDirectly, hit.byColorBomb, hit.showsCrush, hit.playsSound, recordValue(hit.missileInfo),
        hit.hitsCell, recordValue(hit.skippedNeighbors), hit.mortalStrikeIndex);
}

std::pair<Jewel*, JewelHit> readJewelHit(const Payload& payload) {
    JewelHit hit;
    hit.target = jewelAt(payload, 1);
    hit.delay = payload[2].asFloat();
    hit.isDoubleTap = payload.get(3, false);
    hit.evenIfLocked = payload.get(4, false);
    hit.byEffect = payload.get(5, false);
    hit.dontDestroy = payload.get(6, false);
    hit.powerUp = payload.get(7, 0);
    hit.horizontal = payload.get(8, false);
    hit.firesFromTarget = payload.get(9, false);
    hit.spreadsLeaves = payload.get(10, false);
    hit.firedDirectly = payload.get(11, false);
    hit.byColorBomb = payload.get(12, false);
    hit.showsCrush = payload.get(13, true);
    hit.playsSound = payload.get(14, true);
    hit.missileInfo = recordAt<MissileInfo>(payload, 15);
    hit.hitsCell = payload.get(16, true);
    hit.skippedNeighbors = recordAt<std::vector<int>>(payload, 17);
    hit.mortalStrikeIndex = payload.get(18, -1);
    return {jewelAt(payload, 0), hit};
}

}  // namespace engine
