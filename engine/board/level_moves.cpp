// The part of Level that asks the rules of matches and moves about the live board.
#include "engine/board/level.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/pieces/kw_teleporter.h"
#include "engine/rules/match_finder.h"
#include "platform/base/random.h"

namespace engine {

bool Level::IsSwappable(const Kw_Jewel& jewel) {
    return (jewel.object().activeInTree() || jewel.inResetCache) && !jewel.IsDestroyed &&
           jewel.CanBeSwaped() && !KwMapData::Instance().IsJumperLockCell(jewel.column, jewel.row) &&
           jewel.inView() && !jewel.inMatch && !jewel.IsLocked() && jewel.AllowMove() && !jewel.IsDirt &&
           !jewel.IsEjecting;
}

namespace {

// By a chain: the piece matches with free ones, but that neither clears nor frees it. An ice shell on it
// still loses a layer.
bool isHeld(const Level& level, BoardView::Index i) {
    const KwVector2Int cell = BoardView::cell(i);
    const Kw_Jewel* jewel = level.GetJewel(cell.x, cell.y, false);
    return level.GetTopBlockAtLocation(cell.x, cell.y) && jewel && jewel->GetShellIceLevel() == 0;
}

// A match of held pieces alone would change nothing and be found for ever.
void dropHeldMatches(const Level& level, MatchList& list) {
    const auto end = list.matches.begin() + list.length;
    const auto kept = std::remove_if(list.matches.begin(), end, [&level](const MatchRecord& match) {
        return std::ranges::all_of(match.cells, [&level](BoardView::Index i) { return isHeld(level, i); });
    });
    list.length = int(kept - list.matches.begin());
}

}  // namespace

const BoardView& Level::view(Parts parts) {
    using F = BoardView;
    const KwMapData& map = KwMapData::Instance();
    view_.reset(Columns, Rows);
    view_.bottom = map.bottom, view_.top = map.top;
    for (int row = 0; row < Rows; ++row)
        for (int column = 0; column < Columns; ++column) {
            const BoardView::Index i = BoardView::at(column, row);
            uint32_t flags = 0;
            const auto mark = [&](bool holds, F::Flag flag) { flags |= holds ? uint32_t(flag) : 0u; };
            const Kw_Jewel* jewel = IsCoverByBlock(column, row) ? nullptr : GetJewel(column, row, false);
            if (jewel) {
                view_.id[i] = jewel->id;
                view_.color[i] = pieceColorByName(jewel->color);
                view_.powerUp[i] = uint8_t(jewel->PowerUp());
                mark(jewel->inView(), F::inView);
                mark(jewel->IsDestroyed, F::destroyed);
                mark(jewel->IsMatchable(), F::matchable);
            }
            if (parts == Parts::all) {
                mark(IsCellReachable(column, row), F::reachable);
                mark(IsCellLocked(column, row), F::cellLocked);
                mark(IsCellEmpty(column, row), F::cellEmpty);
                mark(GetTrophyRejectFlag(column, row), F::reserved);
                mark(map.GetEleCoverBaseAtLocation(column, row), F::covered);
                mark(map.GetRope(column, row, true), F::ropeAbove);
                mark(map.GetRope(column, row, false), F::ropeOnRight);
            }
            if (jewel && parts == Parts::all) {
                const Vec3 at = jewel->object().position();
                const bool resting = at.x == float(column) && at.y == float(row);
                mark(IsSwappable(*jewel), F::swappable);
                mark(jewel->PowerUp() == 0 && !jewel->IsBomb && !jewel->IsSpecialJewel() && !jewel->IsDirt,
                     F::plain);
                mark(jewel->GetShellIceLevel() > 0, F::shelled);
                mark(jewel->IsButterflyAttack, F::attacked);
                mark(resting && jewel->CanBeBirdTarget() && !jewel->ThroughTeleporter, F::throwTarget);
            }
            view_.flags[i] = flags;
        }
    return view_;
}

const Match* Level::bestMatch(int startId, int targetId) {
    dropHeldMatches(*this, matchList);
    const MatchRecord* best = findBestMatch(view_, startId, targetId, matchList, Random::shared());
    setResult(best ? *best : MatchRecord());
    return &result_;
}

const Match* Level::FindBestMatch(int startId, int targetId) {
    findAllMatches(view(Parts::pieces), matchList);
    return bestMatch(startId, targetId);
}

const Match* Level::FindBestMatchAtCoordinate(int column, int row, int startId, int targetId) {
    findMatchesAt(view(Parts::pieces), {column, row}, matchList);
    return bestMatch(startId, targetId);
}

bool Level::CheckSquare(int column, int row) { return isSquareAt(view(Parts::pieces), {column, row}); }

const Match* Level::GetHint() {
    setResult(findHint(view(Parts::all)));
    return &result_;
}

std::vector<Match> Level::GetHintList() {
    std::vector<MoveRecord> moves;
    findHints(view(Parts::all), moveKinds, Random::shared(), moves);
    std::vector<Match> hints(moves.size());
    for (size_t i = 0; i < moves.size(); ++i)
        fillMatch(hints[i], moves[i], [this](int c, int r) { return GetJewel(c, r, true); });
    return hints;
}

}  // namespace engine
