#include "game/boosters/can_use_booster.h"

#include "engine/board/ground_element.h"
#include "engine/board/live_level.h"
#include "engine/pieces/jewel.h"
#include "game/element_rules/missile_kind.h"
#include "game/obstacles/ground/lawns.h"
#include "game/obstacles/play_clip.h"

namespace game {

using namespace engine;

namespace {

bool feelsBlow(const Board& board, Cell cell) {
    const auto [c, r] = cell;
    if (board.isCovered(c, r) || board.curtainAt(c, r) || board.coverAt(c, r) || board.blockInViewAt(c, r))
        return true;
    const Jewel* piece = board.openJewelInViewAt(c, r);
    if (piece && (!piece->leavesBelow() || piece->iceLevel() > 0)) return true;
    if (std::ranges::any_of(board.ropesAround(cell), [](const Rope* rope) { return rope; })) return true;
    const GroundElement* ground = board.groundAt(c, r);
    const MissileKind* kind = ground ? MissileKind::of(ground->itemType) : nullptr;
    return (kind && kind->hits(*ground) > 0) || Lawns::canGrow(board, c, r);
}

bool isFelt(const Board& board, Booster booster, Cell cell) {
    if (booster == Booster::hammer) return feelsBlow(board, cell);
    if (booster == Booster::cross) {
        for (int column = 0; column < board.columns; ++column)
            if (feelsBlow(board, {column, cell.y})) return true;
        return false;
    }
    if (booster == Booster::glove) {
        for (int row = board.bottom; row <= board.top; ++row)
            if (feelsBlow(board, {cell.x, row})) return true;
        return false;
    }
    return true;
}

}  // namespace

bool canUseBooster(Booster booster, Cell cell) {
    const Board& board = liveBoard();
    if (isFelt(board, booster, cell)) return true;
    if (const Jewel* piece = board.openJewelInViewAt(cell.x, cell.y)) refuseMatch(piece->object());
    return false;
}

}  // namespace game
