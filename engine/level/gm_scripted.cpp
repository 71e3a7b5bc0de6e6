// Moves made by obstacles that change places with pieces, and by automatic players.
#include "engine/board/block.h"
#include "engine/core/engine_config.h"
#include "engine/core/hooks.h"
#include "engine/level/game_manager.h"
#include "engine/level/swiping_count.h"
#include "platform/base/log.h"
#include "platform/motion/tween.h"

namespace engine {

namespace {

Vec2 middleOf(KwVector2Int cell) { return {float(cell.x), float(cell.y)}; }

// A negative time asks for the usual duration of a swap; 0 is kept as given.
float moveTime(float time) { return time < 0 ? EleMoveParams().GetChangeJewelTime() : time; }

}  // namespace

// The old cell is cleared while the block still knows it. After the new column and row are
// written, that location would be lost and the block would stand in two cells.
void GameManager::moveBlock(Block& block, KwVector2Int cell) {
    level->SetBlockLocation(nullptr, block.column, block.row);
    block.column = cell.x, block.row = cell.y;
    level->SetBlockLocation(&block, cell.x, cell.y);
}

Sequence GameManager::SwipBlockAndJewel(Ref<Block> block, LifeRef<Kw_Jewel> jewel, float time, Ease ease) {
    {
        // Lives until the end of this inner scope, so the swap counts as swiping during the whole
        // wait and no longer when OnJewelLand is called.
        const SwipingCount swiping;
        Object &blockObject = block->object(), &jewelObject = jewel->object();
        // Both cells are copied now, because moveBlock and SetCoordinate overwrite them long
        // before the closing steps need them.
        const KwVector2Int blockCell{block->column, block->row}, jewelCell = jewel->GetCurPos();
        const float blockDepth = blockObject.position().z, jewelDepth = jewelObject.position().z;

        // IsMoveValid refuses a piece that doesn't allow moves, so the player can't take it away
        // in the middle of the swap.
        jewel->SetAllowMove(false, true);
        blockObject.setPosition(Vec3(blockObject.position().xy(), 0));  // in front of the piece
        jewelObject.setPosition(Vec3(jewelObject.position().xy(), 0.5f));
        jewel->SetJewelMinAni();
        const TweenHandle blockMove = moveTo(blockObject, middleOf(jewelCell), moveTime(time)).ease(ease);
        const TweenHandle jewelMove = moveTo(jewelObject, middleOf(blockCell), moveTime(time)).ease(ease);
        // The board changes at once and only the picture takes time: whoever asks during the
        // motion finds both in their new cells. The block goes first and the piece then takes the
        // cell it has left.
        moveBlock(*block, jewelCell);
        jewel->SetCoordinate(blockCell.x, blockCell.y);
        jewel->swiping = true;
        co_await until([=] { return !jewelMove.running() && !blockMove.running(); });

        // Either one may have gone during the wait, so each reference is tested again. The object
        // references from above must not be used from here on.
        if (jewel) {
            jewel->swiping = false;
            jewel->ResetScale();
            // Puts the piece exactly on its cell and gives back the depth that was changed for the
            // motion.
            jewel->object().setPosition(Vec3(middleOf(blockCell), jewelDepth));
            jewel->SetAllowMove(true, true);
        }
        if (block) block->object().setPosition(Vec3(middleOf(jewelCell), blockDepth));
    }
    // Called even if one of the two is gone, since the board still has to look at what is left.
    OnJewelLand();
}

// The same motion into a cell without a partner: the board is changed first, the block slides in
// front of the pieces, and its depth is restored if it still exists.
Sequence GameManager::SwipBlockAndPosMove(Ref<Block> block, KwVector2Int cell, float time, Ease ease) {
    {
        const SwipingCount swiping;
        const float depth = block->object().position().z;
        moveBlock(*block, cell);
        block->object().setPosition(Vec3(block->object().position().xy(), 0));
        const TweenHandle move = moveTo(block->object(), middleOf(cell), moveTime(time)).ease(ease);
        co_await until([=] { return !move.running(); });
        if (block) block->object().setPosition(Vec3(middleOf(cell), depth));
    }
    OnJewelLand();
}

// Makes a move as a player would: both cells must be uncovered and the move valid, then the first
// piece is touched and swapped with the second. Each failed test ends it without a swap.
void GameManager::AutoOperationSwip(int fromCol, int fromRow, int toCol, int toRow, int operationType) {
    if (fromCol == toCol && fromRow == toRow) return;
    for (KwVector2Int cell : {KwVector2Int{fromCol, fromRow}, KwVector2Int{toCol, toRow}})
        if (level->IsBeCover(cell.x, cell.y) ||
            KwMapData::Instance().GetEleCoverBaseAtLocation(cell.x, cell.y))
            return;
    const std::string move = concat(fromCol, ",", fromRow, " => ", toCol, ",", toRow);
    // The last argument lets a rope in the way swing, as it would for a player.
    if (!IsMoveValid(level->GetJewelInView(fromCol, fromRow), level->GetJewelInView(toCol, toRow), true)) {
        logInfo("<color=red>Move failed:", move, "</color>");
        return;
    }
    logInfo("Move:", move);
    using enum GameEnum::GameModes;
    const bool running =
        (GameMode() == Play && !KwMapDataDelegate::Instance().Level_IsLevelCompleted()) || GameMode() == Hint;
    // The move has been logged by now even if the mode, a completed level or another operationType
    // stops it here.
    if (!running || operationType != 0) return;
    Kw_Jewel* jewel = poolManager->GetJewelAtCoordination(fromCol, fromRow, true);
    if (!jewel) return;
    jewel->OnTouch();
    Kw_Jewel* other = poolManager->GetJewelAtCoordination(toCol, toRow, true);
    // Both must rest. If one is still falling, the touch has happened but no swap follows.
    if (other && jewel->IsLanded && other->IsLanded) {
        HintHandShowBoo = false;
        SwipeJewels(*jewel, *other, false);
    }
    // Reached with or without a swap, so that the touched piece doesn't stay selected for the next
    // move.
    selectedJewel = nullptr;
}

// Each cell is tested just before its own event, so one emptied by an earlier blow is passed over.
void GameManager::AutoTestRobotUseHammer() {
    for (int column = 0; column < level->Columns; ++column)
        for (int row = 0; row < level->Rows; ++row)
            if (!level->IsEmpty(column, row))
                EventSystem::Instance().PushSynchronizationEvent("EVENT_USE_HAMMER", column, row);
}

void GameManager::AutoTestRobotUseHammerAviodJewel() {
    for (int column = 0; column < level->Columns; ++column)
        for (int row = 0; row < level->Rows; ++row) {
            const Kw_Jewel* jewel = poolManager->GetJewelAtCoordination(column, row, false);
            // Strikes cells that hold something other than a piece, or a special piece; ordinary
            // pieces are spared.
            if (!level->IsEmpty(column, row) && (!jewel || jewel->IsSpecialJewel()))
                EventSystem::Instance().PushSynchronizationEvent("EVENT_USE_HAMMER", column, row);
        }
}

}  // namespace engine
