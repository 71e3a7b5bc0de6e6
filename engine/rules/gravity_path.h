// Questions about the way along which a cell is filled: the chain of gravity links upstream of it. Arrows can
// close a chain into a ring; a walk ends where it meets a link again.
#pragma once

#include <optional>

#include "engine/rules/board_view.h"
#include "engine/rules/cell_chain.h"

namespace engine {

// What the board says of the cell of a link.
struct PathCell {
    bool locked = false;  // no cell of the board, or nothing can leave or enter it
    bool block = false;   // an obstacle stands there
    bool piece = false;   // a piece in view stands there
    bool rope = false;    // lies across the step into the cell
    bool spawner = false;
};

// Calls visit(link) from the link upstream until it gives an answer. None at the end of the chain; `closed`
// tells that the chain has none.
template <class Visit>
std::optional<bool> walkUpstream(const GravityLink* link, Visit visit, bool& closed) {
    std::bitset<BoardView::cells> seen;
    closed = false;
    for (; link; link = link->previous) {
        const size_t cell = size_t(link->column * GameDefine::maxRows + link->row);
        if (seen[cell]) {
            closed = true;
            break;
        }
        seen[cell] = true;
        if (const std::optional<bool> answer = visit(*link)) return answer;
    }
    return std::nullopt;
}

// Will a piece still come down the link's own chain into its cell?
template <class Look>
bool willPieceCome(const GravityLink* link, Look look) {
    if (!link || (link->previous && look(*link->previous).block)) return false;
    bool closed, spawner = false;
    const std::optional<bool> answer = walkUpstream(
        link,
        [&](const GravityLink& at) -> std::optional<bool> {
            const PathCell cell = look(at);
            if (cell.locked || cell.block) return false;
            if (cell.piece) return true;
            if (cell.rope || !(cell.spawner || at.previous || at.isEntry())) return false;
            spawner |= cell.spawner;
            return std::nullopt;
        },
        closed);
    // Past the top of an open chain new pieces enter; a ring gets them from a spawner alone.
    return answer.value_or(!closed || spawner);
}

}  // namespace engine
