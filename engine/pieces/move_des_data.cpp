/*
 * Decides where a piece falls next and which cells it may slide into. GetNextFallPositionGravity
 * tries the straight way first and then the side cells; a side cell is refused if
 * GetMoveJewelInGravityPath finds that its own way will fill it. The answers rest on the flags in
 * pieces_ and blocked_ and on the links between cells, with ropes, teleporters and spawners asked
 * of the board.
 */
#include "engine/pieces/move_des_data.h"

#include "engine/board/ask_board.h"
#include "engine/pieces/kw_jewel.h"
#include "engine/pieces/kw_teleporter.h"
#include "engine/rules/gravity_path.h"
#include "engine/rules/rope_check.h"
#include "platform/base/log.h"

namespace engine {

namespace {

GravityInfo* linkAt(KwVector2Int cell) { return KwMapData::Instance().GetGravityInfo(cell.x, cell.y); }

// Ropes that were cut, but not taken off the board yet, hold pieces back until then.
bool ropeAt(KwVector2Int cell, bool horizontal) {
    return KwMapData::Instance().IsRopeExists(cell.x, cell.y, horizontal, false);
}
// For looking upstream: a rope that is cut no longer shuts off the supply, though ropeAt still
// holds the piece back for now.
bool wholeRopeAt(KwVector2Int cell, bool horizontal) {
    return KwMapData::Instance().IsRopeExists(cell.x, cell.y, horizontal, true);
}

// Across the straight way out of the link's cell, or between it and the side cell.
bool isRopeOnSideMove(GravityInfo& link, KwVector2Int side) {
    if (!KwMapData::Instance().ExistRope()) return false;
    GravityInfo beyond;
    return isRopeOnGravityPath(*GravityInfo::GetFakeNextGravityInfo(link, beyond), ropeAt) ||
           isRopeOnSlide(link, side, ropeAt);
}

}  // namespace

// A fresh object replaces the whole state, so no flag or piece of the old level is left over.
void MoveDesData::ResetPieceMap() { *this = {}; }

void MoveDesData::SetJewelMoveCover(int i, int j, Kw_Jewel* piece) {
    if (open(i, j)) movingPieces_.set(i, j, piece);
}

Kw_Jewel* MoveDesData::GetJewelMoveCover(int c, int r) const { return movingPieces_.get(c, r).get(); }

// Gives back the piece's own cell if it has to stay. If the way from (3, 4) to (3, 5) is taken and
// the first side offset is (-1, 1), (2, 5) is tried next.
KwVector2Int MoveDesData::GetNextFallPositionGravity(int pCol, int pRow) const {
    const KwVector2Int here{pCol, pRow};
    const GravityInfo* link = linkAt(here);
    if (!link || closed(here)) return here;
    if (canFallStraight(*link)) return link->next->cell();
    for (KwVector2Int offset : ChainItemInfo::GetSideOffset(link->dir))
        if (const KwVector2Int side = here + offset; CheckSideMove(here, side)) return side;
    return here;
}

bool MoveDesData::canFallStraight(const GravityInfo& link) const {
    const GravityInfo* next = link.next;
    if (!next || link.still || has(pieces_, next->col, next->row) || closed(next->cell())) return false;
    const KwMapData& map = KwMapData::Instance();
    // Pieces leave the entrance of a teleporter through the teleporter alone.
    return !map.HaveTeleportesEntrance(link.col, link.row) && !map.IsJumperLockCell(next->col, next->row) &&
           !(map.ExistRope() && isRopeOnGravityPath(*next, ropeAt));
}

bool MoveDesData::CheckSideMove(KwVector2Int cur, KwVector2Int side) const {
    return !has(pieces_, side.x, side.y) && CheckSideMoveSkipJewel(cur, side);
}

// Leaves out whether a piece stands in the side cell. One that will get a piece from its own way
// is refused, or two pieces would head for it.
bool MoveDesData::CheckSideMoveSkipJewel(KwVector2Int cur, KwVector2Int side) const {
    GravityInfo* link = linkAt(cur);
    return link && linkAt(side) && !closed(side) && !KwMapData::Instance().IsEmpty(side.x, side.y) &&
           !isRopeOnSideMove(*link, side) && !GetMoveJewelInGravityPath(side.x, side.y);
}

// True if the cell will get a piece from upstream. The walk ends at the first cell that gives an
// answer; nullopt sends it on.
bool MoveDesData::GetMoveJewelInGravityPath(int column, int row) const {
    const GravityInfo* link = linkAt({column, row});
    if (!link) {
        if (column != -1 && row != -1) logError("gravityInfo is null : ", column, ",", row);
        return false;
    }
    if (link->pre && has(blocked_, link->pre->col, link->pre->row)) return false;

    const auto holdsFreePiece = [this](int c, int r) { return has(pieces_, c, r) && !has(blocked_, c, r); };
    bool closedRing, spawner = false;
    const std::optional<bool> answer = walkUpstream(
        link,
        [&](const GravityInfo& at) -> std::optional<bool> {
            // The nearest cell in use decides: a piece that isn't blocked will come, and anything
            // else shuts off what lies behind it.
            if (has(pieces_, at.col, at.row) || has(blocked_, at.col, at.row))
                return holdsFreePiece(at.col, at.row);
            if (isRopeOnGravityPath(at, wholeRopeAt)) return false;
            const Kw_Teleporter* end = askLevel(&Level::GetTeleporterAtLocation, at.col, at.row);
            if (end && !end->IsDown) {
                const Kw_Teleporter* target = end->target();
                if (end->isPassed() || (target && holdsFreePiece(target->Column, target->Row))) return true;
            } else if (askLevel(&Level::HaveSpawn, at.col, at.row)) {
                spawner = true;
            } else if (!at.pre) {
                return at.isEntry();
            }
            return std::nullopt;
        },
        closedRing);
    // No cell gave an answer. A closed ring without pieces brings none unless a spawner sits in
    // it; otherwise a piece is expected.
    return answer.value_or(!closedRing || spawner);
}

// The slide seen from the other end, from side to cur: the gravity of side must match dir.
bool MoveDesData::CheckSideMoveOppositeVisiable(GameEnum::eleDir dir, KwVector2Int cur,
                                                KwVector2Int side) const {
    GravityInfo* link = linkAt(side);
    return link && link->dir == dir && !closed(side) && !isRopeOnSideMove(*link, cur);
}

// Ropes are looked for on the link of b; without a link there, none can stop the fall.
bool MoveDesData::CanFall(KwVector2Int a, KwVector2Int b) const {
    if (!KwMapData::Instance().onBoard(a.x, a.y) || closed(a)) return false;
    const GravityInfo* link = linkAt(b);
    return !(link && KwMapData::Instance().ExistRope() && isRopeOnGravityPath(*link, ropeAt));
}

// Tests no piece flag itself, so it tells whether the cell could hold a piece, not whether it is
// vacant.
bool MoveDesData::IsEmptyWithOutJewel(int col, int row) const {
    return KwMapData::Instance().onBoard(col, row) && !KwMapData::Instance().IsEmpty(col, row) &&
           !closed({col, row});
}

}  // namespace engine
