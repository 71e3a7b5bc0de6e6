#include "engine/level/possible_swaps.h"

#include "engine/board/board.h"
#include "engine/core/power_up_type.h"
#include "engine/rules/possible_moves.h"
#include "platform/base/log.h"

namespace engine {

using platform::concat;

namespace {

std::string madeBy(const MoveRecord& move, bool sideways) {
    using enum GameEnum::PowerUpType;
    const MoveKinds& kinds = Board::moveKinds;
    const auto made = move.moveKind == kinds.fiveInLine ? colorBomb
                      : move.moveKind == kinds.angle    ? bomb
                      : move.moveKind == kinds.square   ? missile
                                                        : line;
    if (move.moveKind == kinds.threeInLine) return {};
    return concat(" make a ", enumName(made), made != line ? "" : sideways ? " across" : " upright");
}

std::string useOf(const MoveRecord& move, const BoardView& board, bool sideways) {
    const auto nameAt = [&](size_t i) {
        const GameEnum::PowerUpType powerUp = board.powerUpType(move.cells[i]);
        return powerUp == GameEnum::PowerUpType::none ? colorName(board.color[move.cells[i]])
                                                      : enumName(powerUp);
    };
    if (move.length == 2) return concat(nameAt(0), " with ", nameAt(1));
    return concat(move.length - 1, " ", colorName(board.color[move.cells[0]]), madeBy(move, sideways));
}

}  // namespace

std::vector<PossibleSwap> possibleSwaps(Board& board) {
    const BoardView& view = board.boardView();
    std::vector<MoveRecord> moves;
    platform::Random random;  // its own
    findHints(view, Board::moveKinds, random, moves);
    std::vector<PossibleSwap> swaps;
    for (const MoveRecord& move : moves) {
        if (move.length > 2 && view.color[move.cells[0]] == PieceColor::powerup) continue;  // no match
        const Cell from = BoardView::cell(move.cells[0]), to = BoardView::cell(move.cells[1]);
        const std::string use = useOf(move, view, from.y == to.y);
        const auto same = std::ranges::find_if(swaps, [&](const PossibleSwap& other) {
            return (other.from == from && other.to == to) || (other.from == to && other.to == from);
        });
        if (same == swaps.end())
            swaps.push_back({from, to, use});
        else if (move.length > 2)  // the other piece matches, too
            same->use += ", " + use;
    }
    return swaps;
}

}  // namespace engine
