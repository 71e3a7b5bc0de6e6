// What the automatic player looks for in the list of possible moves: a line beside an obstacle, a power-up
// that is worth firing, a move that makes a new one. Each search gives the best move it knows, with a score,
// and leaves the board alone.
//
// A move's first piece changes places with its second, and the others line up with the first, which then
// stands in the second one's cell. A power-up that fires with a neighbour is a move of these two alone.
#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "engine/core/cell.h"
#include "engine/core/game_enum.h"
#include "engine/rules/match.h"

namespace tools {

using Moves = std::span<const engine::Match>;

struct ScoredMove {
    const engine::Match* match = nullptr;  // none: nothing was found
    int score = 0;                         // the higher, the better

    explicit operator bool() const { return match; }
};

// A cell to hit, with the only colour that does anything there; none for any.
struct AttackTarget {
    engine::Cell cell;
    engine::PieceColor color = engine::PieceColor::none;
};

namespace MoveSearch {

using engine::Cell;
using engine::GameEnum::ItemType;
using engine::GameEnum::PowerUpType;

// --- next to something (near_moves.cpp) ---
// The cells of everything of that kind, and of all other obstacles.
std::vector<AttackTarget> cellsToHit(ItemType type);
// The longest match beside one of them.
ScoredMove bestMoveBeside(ItemType type, Moves moves);

// --- old and new power-ups (power_up_moves.cpp) ---
// Fires power-ups: pairs first, then those of a match that reach what is to be hit.
ScoredMove bestMoveFiringPowerUp(ItemType type, Moves moves);
// Makes a power-up; now and then a line beside the obstacle instead, if the power-up isn't a great one.
ScoredMove bestMoveMakingPowerUp(ItemType type, Moves moves);
// What the match of a move turns into.
PowerUpType powerUpOfMatch(const engine::Match& move);
// The same for its cells; the moved piece stands in the first.
PowerUpType powerUpOfCells(std::span<const Cell> cells);
std::vector<Cell> cellsHitBy(const engine::Jewel& jewel);

// --- pieces of a certain kind (near_moves.cpp) ---
ScoredMove moveOfColor(engine::PieceColor color, Moves moves);
ScoredMove moveForOctopusBubble(Moves moves);
ScoredMove moveForPawPrint(Moves moves);
ScoredMove moveOntoSewage(Moves moves);  // brings a piece onto sewage
ScoredMove moveBelowBird(Moves moves);   // makes room under what should come down

// The second piece of a move and those that line up.
std::vector<engine::Jewel*> matchedPieces(const engine::Match& move);

}  // namespace MoveSearch

}  // namespace tools
