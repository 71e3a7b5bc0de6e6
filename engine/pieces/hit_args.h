// The two kinds of hits of the game. JewelHit goes to one piece (Kw_Jewel::OnHit); CellHit goes to everything
// in a cell, through the handler that the game registers with the level controller. Both have many settings
// of which each sender names only those that differ.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/core/event_system.h"
#include "engine/core/game_enum.h"
#include "platform/scene/life_ref.h"

namespace engine {

class Kw_Jewel;

// Passed on to whoever decides whether a hit counts.
struct BeHitInfo {
    bool isItemAttack = false;  // by a booster of the player
};

// What a missile carries to its target.
struct Missileinfo {
    GameEnum::missileType type{};
    std::string color;
    bool horizontal = false;
};

using CellKeys = std::shared_ptr<const std::vector<int>>;  // column * 100 + row each; none for no cells

struct JewelHit {
    LifeRef<Kw_Jewel> target;  // the piece that caused the hit; may be none
    float delay = 0;           // seconds before the piece clears
    bool is_double_click = false;
    bool is_movebomb_click = false;  // hits also on a locked cell
    bool is_effect_hit = false;      // by a power-up, not by the piece's own match
    bool dontDestory = false;        // the piece stays: a match makes a power-up there
    int powerup = 0;                 // the power-up it becomes
    bool horizontal = false;         // orientation of a line to be made
    bool usePos = false;             // a line fires from the target's cell
    bool IsLeavesSpread = false;
    bool IsProcessMatchBomb = false;
    bool IsOrbShooting = false;
    bool ShowCrush = true;
    bool PlaySound = true;
    std::shared_ptr<const Missileinfo> missileinfo;
    bool IsGameOnHit = true;  // clearing also hits the cell
    CellKeys skipNeighborPos;
    int mortalStrikeIndex = -1;  // number of a killing blow
    std::string orbSelectColor;
    BeHitInfo beHitInfo;
};

struct CellHit {
    LifeRef<Kw_Jewel> jewel;  // the piece causing the hit; may be none
    int column = 0, row = 0;
    bool neighbors = false;  // may spread to the neighbours
    int powerup = 0;
    bool is_effect_hit = false;
    bool IsLeavesSpread = false;
    int IsSetPowerUp = 0;  // the power-up to make in this cell
    CellKeys skipNeighborPos;
    int mortalStrikeIndex = -1;
    int effectIndex = -1;  // number of the effect wave
    bool hitNeighborAndRope = true;
    bool horizontal = false;
};

// A shared record as an event carries it.
template <class T>
Value recordValue(const std::shared_ptr<const T>& record) {
    return record ? Value(std::const_pointer_cast<T>(record)) : Value();
}

// Both also travel as events, "EVENT_GAMEMANAGER_ONHIT" for a cell and "EVENT_JEWEL_BEHIT" for a piece, to
// the level controller. Their values stand in the order of the records above; the last ones may be left out.
void pushCellHit(const CellHit& hit);
void pushJewelHit(Kw_Jewel& jewel, const JewelHit& hit);
CellHit readCellHit(const Payload& payload);
std::pair<Kw_Jewel*, JewelHit> readJewelHit(const Payload& payload);  // none when the piece is gone

}  // namespace engine
