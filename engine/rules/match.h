// Matches and possible moves in the two forms they take. The searches (match_finder.h, possible_moves.h) fill
// records of plain cells, which they use again for the next search; a Match is the lasting form with the
// pieces themselves, which the level controller, the hints and the automatic players pass around.
#pragma once

#include <vector>

#include "engine/rules/board_view.h"
#include "platform/scene/life_ref.h"

namespace engine {

using platform::LifeRef;
using platform::Ref;

class Block;
class Jewel;

// What is known of a match besides its pieces.
struct MatchInfo {
    enum class MatchPriority { none, powerUp, effect };

    GameEnum::PowerUpType powerUp{};          // to be made by this match
    int powerUpId = 0;                        // the piece that turns into it; 0 for none
    int powerUpColumn = -1, powerUpRow = -1;  // and its cell
    GameEnum::MatchForm matchForm{};
    int rowLength = 0, columnLength = 0;  // of the run along the row and the column; 2 and 2 for a square
    bool isSquare = false;                // two by two, perhaps with runs that cross it
    bool holdsSwapped = false;            // holds one of the two pieces that were swapped
    bool withoutSwap = false;             // not made by a swap of two pieces
    bool spreadsLeaves = false;           // a piece of it stands on spread leaves

    // Of possible moves.
    int moveKind = 0;          // its kind, a number of the auto-play settings
    MatchPriority priority{};  // among hints
};

class Match : public MatchInfo {
  public:
    // Of a move: the piece that moves, the one it changes places with, then those that line up. Entries from
    // `length` on may be set, too.
    std::vector<LifeRef<Jewel>> jewels;
    std::vector<Ref<Block>> blocks;  // that a tutorial points at
    int length = 0;
};

// A match as the searches keep it.
struct MatchRecord : MatchInfo {
    CellList cells;

    void reset() {
        MatchInfo::operator=({});
        cells.clear();
    }
};

// The matches of the last search. `ranked` has their order once the best was chosen.
struct MatchList {
    static constexpr int capacity = 300;  // more than a board can hold

    std::vector<MatchRecord> matches = std::vector<MatchRecord>(capacity);
    std::array<int16_t, capacity> ranked;
    int length = 0;
    bool spreadsLeaves = false;

    void reset() { length = 0, spreadsLeaves = false; }
};

// A possible move as the searches keep it; -1 where no piece was set.
struct MoveRecord : MatchInfo {
    std::array<BoardView::Index, 10> cells;
    int length = 0;

    MoveRecord() { cells.fill(-1); }
};

// Writes a record in its lasting form. `jewelAt(column, row)` gives the piece of a cell.
template <class Record, class JewelAt>
void fillMatch(Match& match, const Record& record, JewelAt jewelAt) {
    static_cast<MatchInfo&>(match) = record;
    match.jewels.clear();
    for (BoardView::Index i : record.cells) {
        const Cell cell = i < 0 ? Cell{-1, -1} : BoardView::cell(i);
        match.jewels.emplace_back(i < 0 ? nullptr : jewelAt(cell.x, cell.y));
    }
    if constexpr (requires { record.length; })
        match.length = record.length;
    else
        match.length = record.cells.size();
}

// A piece that a booster will be placed on.
struct GoodsTarget {
    LifeRef<Jewel> jewel;
    GameEnum::PowerUpType powerUp{};
    bool horizontal = false;
    bool isTaken = false;
};

}  // namespace engine
