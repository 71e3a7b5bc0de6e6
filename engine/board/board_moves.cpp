// The part of Board that asks the rules of matches and moves about the live board.
#include "engine/board/live_level.h"
#include "engine/pieces/jewel.h"
#include "engine/pieces/teleporter.h"
#include "engine/rules/match_finder.h"
#include "platform/base/random.h"

namespace engine {

// An inactive piece passes only while it is being dealt. The function is static and so asks the
// live board about jumpers, whichever board the caller has at hand.
bool Board::isSwappable(const Jewel& jewel) {
    return (jewel.object().activeInTree() || jewel.claims.deal) && !jewel.claims.clearing &&
           jewel.canBeSwapped() && !liveBoard().isHeldByJumper(jewel.column, jewel.row) && jewel.inView() &&
           !jewel.claims.match && !jewel.isLocked() && !jewel.claims.held && !jewel.claims.landing;
}

namespace {

// By a chain: the piece matches with free ones, but that neither clears nor frees it. An ice shell on it
// still loses a layer.
bool isHeld(const Board& board, BoardView::Index i) {
    const Cell cell = BoardView::cell(i);
    const Jewel* jewel = board.jewelAt(cell.x, cell.y);
    // Any top block counts here, but view leaves out pieces below those other than chains, so in a
    // found match it is a chain. With an ice level of 1 the piece isn't held, since the match
    // would change it.
    return board.topBlockAt(cell.x, cell.y) && jewel && jewel->iceLevel() == 0;
}

// A match of held pieces alone would change nothing and be found for ever.
void dropHeldMatches(const Board& board, MatchList& list) {
    // Only the first length entries of the list are in use; what lies behind them may be left from
    // an earlier search.
    const auto end = list.matches.begin() + list.length;
    const auto kept = std::remove_if(list.matches.begin(), end, [&board](const MatchRecord& match) {
        // One free piece is enough to keep a match: two chained pieces and a free one stay, three
        // chained ones go.
        return std::ranges::all_of(match.cells, [&board](BoardView::Index i) { return isHeld(board, i); });
    });
    // The kept matches have moved to the front in their old order, so shortening the length is all
    // that is needed.
    list.length = int(kept - list.matches.begin());
}

}  // namespace

// Rebuilds the whole view on each call. With Parts::pieces the flags of cells, and those for swaps
// and throws, stay unset, so rules that read them need Parts::all.
const BoardView& Board::view(Parts parts) {
    using F = BoardView;
    view_.reset(columns, rows);
    view_.bottom = bottom, view_.top = top;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const BoardView::Index i = BoardView::at(column, row);
            uint32_t flags = 0;
            const auto mark = [&](bool holds, F::Flag flag) { flags |= holds ? uint32_t(flag) : 0u; };
            // A piece below a top block other than a chain is left out, as if the cell had none.
            const Jewel* jewel = isUnderBlock(column, row) ? nullptr : jewelAt(column, row);
            if (jewel) {
                view_.id[i] = jewel->id;
                view_.color[i] = jewel->color;
                view_.powerUp[i] = uint8_t(jewel->powerUp());
                mark(jewel->inView(), F::inView);
                mark(jewel->claims.clearing, F::destroyed);
                mark(jewel->isMatchable(), F::matchable);
            }
            if (parts == Parts::all) {
                mark(isCellReachable(column, row), F::reachable);
                mark(isCellLocked(column, row), F::cellLocked);
                mark(isCellEmpty(column, row), F::cellEmpty);
                mark(isReserved(column, row), F::reserved);
                mark(coverAt(column, row), F::covered);
                mark(ropeAt(column, row, true), F::ropeAbove);
                mark(ropeAt(column, row, false), F::ropeOnRight);
            }
            if (jewel && parts == Parts::all) {
                const Vec3 at = jewel->object().position();
                // The comparison is exact: a piece of row 4 that is still at height 4.25 isn't
                // resting and can't be a throw target.
                const bool resting = at.x == float(column) && at.y == float(row);
                mark(isSwappable(*jewel), F::swappable);
                mark(!jewel->hasPowerUp() && jewel->isPiece(), F::plain);
                mark(jewel->iceLevel() > 0, F::shelled);
                mark(jewel->claims.missile, F::attacked);
                mark(resting && jewel->canBeBirdTarget() && !jewel->fall.exit, F::throwTarget);
            }
            view_.flags[i] = flags;
        }
    return view_;
}

const Match* Board::bestMatch(int startId, int targetId) {
    // Works on the view and the list that the search just before has filled. Held matches must go
    // before the choice, or one of them could win it.
    dropHeldMatches(*this, matchList);
    const MatchRecord* best = engine::findBestMatch(view_, startId, targetId, matchList, Random::shared());
    // Without a match an empty record is written, so callers get a result of length 0, not a null
    // pointer.
    setResult(best ? *best : MatchRecord());
    return &result_;
}

const Match* Board::findBestMatch(int startId, int targetId) {
    // Matching needs the flags of pieces alone, which spares the questions about each cell.
    findAllMatches(view(Parts::pieces), matchList);
    return bestMatch(startId, targetId);
}

const Match* Board::bestMatchAt(int column, int row, int startId, int targetId) {
    findMatchesAt(view(Parts::pieces), {column, row}, matchList);
    return bestMatch(startId, targetId);
}

bool Board::isSquare(int column, int row) { return isSquareAt(view(Parts::pieces), {column, row}); }

const Match* Board::firstMove() {
    // Moves also depend on locks, ropes and swappable pieces, hence the full view.
    setResult(findHint(view(Parts::all)));
    return &result_;
}

std::vector<Match> Board::possibleMoves() {
    std::vector<MoveRecord> moves;
    findHints(view(Parts::all), moveKinds, Random::shared(), moves);
    // These are separate copies in the order of the moves found, so unlike result_ they outlast
    // the next search.
    std::vector<Match> hints(moves.size());
    for (size_t i = 0; i < moves.size(); ++i)
        fillMatch(hints[i], moves[i], [this](int c, int r) { return openJewelAt(c, r); });
    return hints;
}

}  // namespace engine
