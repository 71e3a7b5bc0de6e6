// Moves made by obstacles that change places with pieces, and by automatic players.
#include "engine/board/block.h"
#include "engine/board/busy_count.h"
#include "engine/board/live_level.h"
#include "engine/core/engine_config.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_game.h"
#include "engine/level/parts/hint.h"
#include "engine/level/parts/matches.h"
#include "engine/level/parts/swaps.h"
#include "engine/pieces/swap_lock.h"
#include "platform/base/log.h"
#include "platform/motion/tween.h"

namespace engine {

namespace {

Vec2 middleOf(Cell cell) { return {float(cell.x), float(cell.y)}; }

float moveTime(float time) { return time < 0 ? moveSettings().swapTime() : time; }

}  // namespace

void LevelSwaps::moveBlock(Block& block, Cell cell) {
    liveBoard().setMiddleBlock(nullptr, block.column, block.row);
    block.column = cell.x, block.row = cell.y;
    liveBoard().setMiddleBlock(&block, cell.x, cell.y);
}

Sequence LevelSwaps::swapBlockAndJewel(Ref<Block> block, LifeRef<Jewel> jewel, float time, Ease ease) {
    {
        const BusyCount noMatches(&Holds::landed);
        const SwapLock lock(jewel);
        Object &blockObject = block->object(), &jewelObject = jewel->object();
        const Cell blockCell{block->column, block->row}, jewelCell = jewel->currentCell();
        const float blockDepth = blockObject.position().z, jewelDepth = jewelObject.position().z;

        blockObject.setPosition(Vec3(blockObject.position().xy(), 0));  // in front of the piece
        jewelObject.setPosition(Vec3(jewelObject.position().xy(), 0.5f));
        jewel->look.sendBack();
        const TweenHandle blockMove = moveTo(blockObject, middleOf(jewelCell), moveTime(time)).ease(ease);
        const TweenHandle jewelMove = moveTo(jewelObject, middleOf(blockCell), moveTime(time)).ease(ease);
        moveBlock(*block, jewelCell);
        jewel->setCell(blockCell.x, blockCell.y);
        co_await until([=] { return !jewelMove.running() && !blockMove.running(); });

        if (jewel) {
            jewel->look.resetScale();
            jewel->object().setPosition(Vec3(middleOf(blockCell), jewelDepth));
        }
        if (block) block->object().setPosition(Vec3(middleOf(jewelCell), blockDepth));
    }
    controller.matches.onJewelLanded();
}

Sequence LevelSwaps::slideBlock(Ref<Block> block, Cell cell, float time, Ease ease) {
    {
        const BusyCount noMatches(&Holds::landed);
        const float depth = block->object().position().z;
        moveBlock(*block, cell);
        block->object().setPosition(Vec3(block->object().position().xy(), 0));
        const TweenHandle move = moveTo(block->object(), middleOf(cell), moveTime(time)).ease(ease);
        co_await until([=] { return !move.running(); });
        if (block) block->object().setPosition(Vec3(middleOf(cell), depth));
    }
    controller.matches.onJewelLanded();
}

void LevelSwaps::swipe(Cell from, Cell to) {
    using enum GameEnum::LevelMode;
    const bool mayMove = (mode() == Play && !LevelGame::current().isCompleted()) || mode() == Hint;
    if (!mayMove || from == to) return;
    for (Cell cell : {from, to})
        if (liveBoard().isCovered(cell.x, cell.y) || liveBoard().coverAt(cell.x, cell.y)) return;
    const bool isValid = isMoveValid(liveBoard().openJewelInViewAt(from.x, from.y),
                                     liveBoard().openJewelInViewAt(to.x, to.y), true);
    logInfo(isValid ? "Move " : "No move ", from.x, ",", from.y, " to ", to.x, ",", to.y);
    Jewel* jewel = isValid ? pieces().openJewelAt(from.x, from.y) : nullptr;
    if (!jewel) return;
    jewel->look.setTouched(true);
    Jewel* other = pieces().openJewelAt(to.x, to.y);
    if (other && jewel->fall.landed && other->fall.landed) swap(*jewel, *other, false);
    selectedJewel = nullptr;
}

}  // namespace engine
