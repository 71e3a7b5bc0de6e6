// Moves made by obstacles that change places with pieces, and by automatic players.
#include "engine/board/block.h"
#include "engine/core/engine_config.h"
#include "engine/core/hooks.h"
#include "engine/level/game_manager.h"
#include "platform/base/log.h"
#include "platform/motion/tween.h"

namespace engine {

namespace {

Tween slide(Object& object, Vec2 to, float time) { return moveTo(object, to, time).ease(Ease::outQuint); }

Vec2 middleOf(KwVector2Int cell) { return {float(cell.x), float(cell.y)}; }

float moveTime(float time) { return time < 0 ? EleMoveParams().GetChangeJewelTime() : time; }

}  // namespace

void GameManager::moveBlock(Block& block, KwVector2Int cell) {
    level->SetBlockLocation(nullptr, block.column, block.row);
    block.column = cell.x, block.row = cell.y;
    level->SetBlockLocation(&block, cell.x, cell.y);
}

Sequence GameManager::SwipBlockAndJewel(Ref<Block> block, LifeRef<Kw_Jewel> jewel, MoveComplete callBack,
                                        float time) {
    Object &blockObject = block->object(), &jewelObject = jewel->object();
    const KwVector2Int blockCell{block->column, block->row}, jewelCell = jewel->GetCurPos();
    const float blockDepth = blockObject.position().z, jewelDepth = jewelObject.position().z;

    jewel->SetAllowMove(false, true);
    blockObject.setPosition(Vec3(blockObject.position().xy(), 0));  // in front of the piece
    jewelObject.setPosition(Vec3(jewelObject.position().xy(), 0.5f));
    jewel->SetJewelMinAni();
    const TweenHandle blockMove = slide(blockObject, middleOf(jewelCell), moveTime(time));
    const TweenHandle jewelMove = slide(jewelObject, middleOf(blockCell), moveTime(time));
    moveBlock(*block, jewelCell);
    jewel->SetCoordinate(blockCell.x, blockCell.y);
    jewel->swiping = true;
    co_await until([=] { return !jewelMove.running() && !blockMove.running(); });

    if (jewel) {
        jewel->swiping = false;
        jewel->ResetScale();
        jewel->object().setPosition(Vec3(middleOf(blockCell), blockDepth));
        jewel->SetAllowMove(true, true);
    }
    if (block) block->object().setPosition(Vec3(middleOf(jewelCell), jewelDepth));
    if (!callBack) co_return;
    callBack();
    OnJewelLand();
}

Sequence GameManager::SwipBlockAndPosMove(Ref<Block> block, Vec3 endPos, MoveComplete callBack, float time) {
    moveBlock(*block, {int(std::floor(endPos.x)), int(std::floor(endPos.y))});
    block->object().setPosition(Vec3(block->object().position().xy(), 0));
    const TweenHandle move = slide(block->object(), endPos.xy(), moveTime(time));
    co_await until([=] { return !move.running(); });
    if (block) block->object().setPosition(endPos);
    if (callBack) callBack();
}

void GameManager::AutoOperationSwip(int fromCol, int fromRow, int toCol, int toRow, int operationType) {
    if (fromCol == toCol && fromRow == toRow) return;
    for (KwVector2Int cell : {KwVector2Int{fromCol, fromRow}, KwVector2Int{toCol, toRow}})
        if (level->IsBeCover(cell.x, cell.y) ||
            KwMapData::Instance().GetEleCoverBaseAtLocation(cell.x, cell.y))
            return;
    const std::string move = concat(fromCol, ",", fromRow, " => ", toCol, ",", toRow);
    if (!IsMoveValid(level->GetJewelInView(fromCol, fromRow), level->GetJewelInView(toCol, toRow), true)) {
        logInfo("<color=red>Move failed:", move, "</color>");
        return;
    }
    logInfo("Move:", move);
    using enum GameEnum::GameModes;
    const bool running =
        (GameMode() == Play && !KwMapDataDelegate::Instance().Level_IsLevelCompleted()) || GameMode() == Hint;
    if (!running || operationType != 0) return;
    Kw_Jewel* jewel = poolManager->GetJewelAtCoordination(fromCol, fromRow, true);
    if (!jewel) return;
    jewel->OnTouch();
    Kw_Jewel* other = poolManager->GetJewelAtCoordination(toCol, toRow, true);
    if (other && jewel->IsLanded && other->IsLanded) {
        HintHandShowBoo = false;
        SwipeJewels(*jewel, *other, false);
    }
    selectedJewel = nullptr;
}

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
            if (!level->IsEmpty(column, row) && (!jewel || jewel->IsSpecialJewel()))
                EventSystem::Instance().PushSynchronizationEvent("EVENT_USE_HAMMER", column, row);
        }
}

}  // namespace engine
