// The two kinds of hits of the game. JewelHit goes to one piece (Jewel::onHit); CellHit goes to everything in
// a cell (LevelHits::hitCell). Both have many settings, of which each sender names only those that differ.
#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"
#include "engine/core/piece_color.h"
#include "platform/scene/life_ref.h"
#include "platform/scene/value.h"

namespace engine {

class Jewel;

// Passed on to whoever decides whether a hit counts.
struct HitCause {
    bool byBooster = false;  // by a booster of the player
};

// What a missile carries to its target.
struct MissileInfo {
    GameEnum::MissileType type{};
    PieceColor color = PieceColor::none;
    bool horizontal = false;
};

using CellKeys = std::shared_ptr<const std::vector<int>>;  // column * 100 + row each; none for no cells

struct JewelHit {
    LifeRef<Jewel> target;            // the piece that caused the hit; may be none
    float delay = 0;                  // seconds before the piece clears
    bool byEffect = false;            // by a power-up, not by the piece's own match
    bool keepsPiece = false;          // the piece stays: a match makes a power-up there
    GameEnum::PowerUpType powerUp{};  // that it becomes, or that a colour bomb gives to its targets
    int shots = 1;                    // how many missiles fly, or sticks of dynamite
    bool horizontal = false;          // orientation of a line to be made
    bool firesFromTarget = false;     // a line fires from the target's cell
    bool spreadsLeaves = false;
    bool firedDirectly = false;
    bool byColorBomb = false;
    bool showsCrush = true;
    bool playsSound = true;
    std::optional<MissileInfo> missileInfo;
    bool hitsCell = true;  // clearing also hits the cell
    CellKeys skippedNeighbors;
    int blowIndex = -1;                          // number of a killing blow
    PieceColor partnerColor = PieceColor::none;  // of the piece that a colour bomb was swapped with
    HitCause cause;
};

struct CellHit {
    LifeRef<Jewel> jewel;  // the piece causing the hit; may be none
    int column = 0, row = 0;
    bool neighbors = false;           // may spread to the neighbours
    GameEnum::PowerUpType powerUp{};  // that causes the hit
    bool byEffect = false;
    bool spreadsLeaves = false;
    GameEnum::PowerUpType powerUpToMake{};  // in this cell
    CellKeys skippedNeighbors;
    int blowIndex = -1;
    int effectIndex = -1;  // number of the effect wave
    bool horizontal = false;
};

// By a power-up that reaches the piece or cell.
inline JewelHit effectHit(bool leaves, const LifeRef<Jewel>& from = nullptr,
                          GameEnum::PowerUpType kind = {}) {
    JewelHit hit;
    hit.target = from;
    hit.powerUp = kind;
    hit.byEffect = true;
    hit.spreadsLeaves = leaves;
    return hit;
}
inline CellHit effectHit(Cell cell, GameEnum::PowerUpType kind, bool leaves,
                         const LifeRef<Jewel>& from = nullptr, int effect = -1) {
    CellHit hit;
    hit.jewel = from;
    hit.column = cell.x, hit.row = cell.y;
    hit.powerUp = kind;
    hit.byEffect = true;
    hit.spreadsLeaves = leaves;
    hit.effectIndex = effect;
    return hit;
}

}  // namespace engine
