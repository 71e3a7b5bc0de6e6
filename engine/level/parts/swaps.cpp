#include "engine/level/parts/swaps.h"

#include "engine/board/block.h"
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/hooks.h"
#include "engine/core/play_sound.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_game.h"
#include "engine/level/parts/boosters.h"
#include "engine/level/parts/entrance.h"
#include "engine/level/parts/hint.h"
#include "engine/level/parts/matches.h"
#include "engine/level/play_scene.h"
#include "engine/pieces/gesture.h"
#include "engine/pieces/swap_rules.h"

namespace engine {

namespace {

bool isSwipe(GestureKind action) { return action <= GestureKind::down; }

// While a tutorial runs it allows only the move that it teaches.
bool isAllowed(Jewel& target, Jewel* destination) {
    return !liveLevel().lessonIsOpen || LevelGame::current().takeMoveOfLesson(target, destination);
}

}  // namespace

void LevelSwaps::touch(Vec3 position) {
    // A press that was broken off has left its glow.
    if (selectedJewel) selectedJewel->look.setTouched(false);
    selectedJewel = pieces().jewelAtPositionInView(position);
    if (selectedJewel) {
        selectedJewel->look.setTouched(true);
        const ClipPlayer* player = selectedJewel->look.clipPlayer.get();
        if (player && !player->playing() && !selectedJewel->isLocked())
            selectedJewel->look.playClip("Touched");
    }
    tellGameLater(&LevelGame::touched, position.xy());
}

void LevelSwaps::onGesture(const Gesture& gesture) {
    using enum GameEnum::LevelMode;
    const PlayScene* scene = PlayScene::instance();
    if (controller.entrance.goalsShow || !builtBoard() || !scene || !scene->gameCamera) return;

    const LiveLevel& live = liveLevel();
    const GestureKind action = gesture.action;
    const Vec3 position = scene->gameCamera->screenToWorld(gesture.touchPosition);
    const Cell cell = cellAt(position);
    const bool play = mode() == Play;
    if (action == GestureKind::touch && play) return touch(position);
    if (live.run.movesLeft < 1 && liveLevel().timeLimit < 1) return;
    const bool acts = action <= GestureKind::doubleTap;
    if (acts && play && selectedJewel) selectedJewel->look.setTouched(false);

    const bool allowed = play ? !LevelGame::current().isCompleted() : mode() == Hint && controller.isLanded();
    if (!acts || !allowed || live.holds.board || pieces().holdsAny()) return;

    selectedJewel = pieces().jewelAtPositionInView(position);
    if (selectedJewel && !actOn(*selectedJewel, cell, action)) return;

    if (!live.board.isShown(cell.y)) return;
    // An armed booster also works on blocks; the game sees to that.
    if (live.board.curtainAt(cell.x, cell.y)) LevelGame::current().useBoosterOnBlock(position);
    const bool onBlock = liveBoard().blockAtPosition(position);
    if (onBlock) LevelGame::current().useBoosterOnBlock(position);
    if (selectedJewel || onBlock) return;
    if (controller.boosters.useOnEmptyCell(cell)) LevelGame::current().stepDone();
}

// False when that was all, by an armed booster.
bool LevelSwaps::actOn(Jewel& jewel, Cell cell, GestureKind action) {
    LevelGame::current().gestureMade();
    if (liveLevel().activeBooster == Booster::none) {
        isSwipe(action) ? swipeJewel(jewel, action) : tapJewel(jewel);
        return true;
    }
    if (controller.boosters.useOn(jewel, cell)) {
        selectedJewel = nullptr;
        LevelGame::current().stepDone();
    }
    return false;
}

void LevelSwaps::tapJewel(Jewel& jewel) {
    if (!jewel.isLocked() && jewel.canBeTapped() && isAllowed(jewel, nullptr))
        start(SwapRules::tapPowerUp(&jewel));
}

Jewel* LevelSwaps::jewelInDirection(const Jewel& startJewel, GestureKind action, Cell& cell) const {
    constexpr Cell ways[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}};  // in the order of Actions
    cell = {0, 0};
    if (isSwipe(action)) cell = startJewel.currentCell() + ways[int(action)];
    return pieces().restingJewelInViewAt(cell.x, cell.y);
}

void LevelSwaps::swipeJewel(Jewel& jewel, GestureKind action) {
    Cell cell;
    Jewel* other = jewelInDirection(jewel, action, cell);
    if (liveBoard().isCovered(cell.x, cell.y) || liveBoard().coverAt(cell.x, cell.y)) return;
    if (other && jewel.fall.landed && other->fall.landed) {
        swap(jewel, *other, false);
        selectedJewel = nullptr;
    } else if (!other && controller.isLanded() && !liveBoard().isEmpty(cell.x, cell.y) &&
               !liveBoard().blockAt(cell.x, cell.y)) {
        moveInto(jewel, cell);
        selectedJewel = nullptr;
    }
}

void LevelSwaps::swap(Jewel& target, Jewel& destination, bool glove, bool shines) {
    if (liveLevel().holds.swaps != 0 || !SwapRules::canBeSwapped(target) ||
        !SwapRules::canBeSwapped(destination) || controller.matches.isInMatch(target) ||
        controller.matches.isInMatch(destination) || !isMoveValid(&target, &destination, true) ||
        !isAllowed(target, &destination))
        return;

    if (!controller.hint.playsItself) controller.showInScene(&PlayScene::guideHand, false);
    controller.setIsLanded(false);
    if (shines) showSwapEffect(target, destination.currentCell());
    controller.matches.lastSwapWasSideways = target.column != destination.column;
    SwapRules::swap(target, destination, glove);

    ++number_;
    constexpr int counted[] = {1, 3, 5, 10, 15, 25};
    const bool count = std::find(std::begin(counted), std::end(counted), number_) != std::end(counted);
    if (liveLevel().start.number <= 10 || (liveLevel().start.number <= 50 && count))
        GameHooks::instance().reportStep("s6_level_action_noob", liveLevel().start.number,
                                         std::to_string(number_));
    playSound("JewelSwapSound");
}

void LevelSwaps::moveInto(Jewel& target, Cell destination) {
    // The cells of other screens aren't as empty as they look.
    const LiveLevel& live = liveLevel();
    const Board& board = live.board;
    if (destination.y < board.bottom || destination.y > board.top) return;
    if (live.lessonIsOpen || live.holds.swaps != 0 || !SwapRules::canBeSwapped(target) || target.isLocked() ||
        !isMoveValid(&target, destination.x, destination.y, true))
        return;
    if (!controller.hint.playsItself) controller.showInScene(&PlayScene::guideHand, false);
    controller.setIsLanded(false);
    showSwapEffect(target, destination);
    controller.matches.lastSwapWasSideways = target.column != destination.x;
    SwapRules::moveToEmptyCell(target, destination);
    playSound("JewelSwapSound");
}

void LevelSwaps::showSwapEffect(const Jewel& target, Cell destination) {
    Object* light = AssetPool::instance().take("SwipEffect", true);
    if (!light) return;
    const Vec2 way{float(destination.x - target.column), float(destination.y - target.row)};
    light->setActive(false);
    light->setPosition(target.object().position() + Vec3(way * 0.5f));
    light->setRotation(way.x == 0 ? 90 : 0);
    light->setActive(true);
}

}  // namespace engine
