// Whether a rope lies across the way of a falling piece. Callers say where ropes are: ropeAt(cell,
// horizontal) tells of the rope on a cell's upper edge (horizontal) or right edge.
#pragma once

#include "engine/rules/cell_chain.h"

namespace engine {

// Across the step from the cell upstream into the link's cell.
template <class RopeAt>
bool isRopeOnGravityPath(const GravityLink& link, RopeAt ropeAt) {
    switch (link.dir) {
        case GameEnum::Direction4::down:
            return ropeAt(link.cell(), true);
        case GameEnum::Direction4::up:
            return link.previous && ropeAt(link.previous->cell(), true);
        case GameEnum::Direction4::left:
            return ropeAt(link.cell(), false);
        case GameEnum::Direction4::right:
            return link.previous && ropeAt(link.previous->cell(), false);
    }
    return false;
}

// Between the cell straight ahead of the link and the one diagonally ahead that a piece would slide into.
template <class RopeAt>
bool isRopeOnSlide(const GravityLink& link, Cell target, RopeAt ropeAt) {
    // Arrows and teleporters may lead elsewhere.
    const Cell ahead = link.cell() + ChainLink::nextOffset(link.dir), sideways = target - ahead;
    // The lower or left one of the two cells has the rope.
    if (sideways.x + sideways.y == -1) return ropeAt(target, sideways.y != 0);
    return sideways.x + sideways.y == 1 && link.next && ropeAt(ahead, sideways.y != 0);
}

}  // namespace engine
