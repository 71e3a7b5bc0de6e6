#include "engine/level/parts/screens.h"

#include "engine/board/block.h"
#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_game.h"
#include "engine/level/parts/matches.h"
#include "engine/level/play_scene.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/jewel.h"
#include "platform/drawing/clip_area.h"
#include "platform/motion/tween.h"

namespace engine {

namespace {

void hide(Component& element) {
    Object& object = element.object();
    OpacityGroup* group = object.get<OpacityGroup>();
    if (!group) group = &object.add<OpacityGroup>();
    group->alpha = 0;
}

void popUp(Component& element) {
    Object& object = element.object();
    OpacityGroup* group = object.get<OpacityGroup>();
    if (!group || group->alpha > 0) return;  // a large block lies in several cells
    group->alpha = 1;
    if (auto* piece = dynamic_cast<Jewel*>(&element)) return piece->look.playClip("Appear");
    constexpr float time = 0.25f;
    const Vec2 size = object.localScale();
    object.setLocalScale({});
    scaleTo(object, size, time).ease(Ease::outBack);
}

// The piece and the blocks of a cell, wherever the camera is; true when there are any.
bool forEachIn(const Board& board, Cell cell, void (*action)(Component&)) {
    Jewel* piece = board.jewelAt(cell.x, cell.y);
    Component* const found[] = {piece, board.topBlockAt(cell.x, cell.y), board.middleBlockAt(cell.x, cell.y)};
    for (Component* element : found)
        if (element) action(*element);
    return std::ranges::any_of(found, [](const Component* element) { return element != nullptr; });
}

}  // namespace

BoardCamera* LevelScreens::boardCamera() {
    const PlayScene* scene = PlayScene::instance();
    return scene ? scene->boardCamera.get() : nullptr;
}

bool LevelScreens::needsNext() const { return liveBoard().isTall() && !liveBoard().isScreenHeld(); }

// Only the rows that are shown take part in the game.
void LevelScreens::showRows(int newBottom, int newTop, bool match) {
    Board& board = liveBoard();
    board.bottom = newBottom, board.top = newTop;
    const auto mark = [&board](int column, int row, bool shown) {
        if (Block* block = board.topBlockAt(column, row)) block->inViewOfTallLevel = shown;
        if (Block* block = board.middleBlockAt(column, row)) block->inViewOfTallLevel = shown;
        if (Jewel* jewel = board.jewelAt(column, row)) jewel->setOnScreen(shown);
        if (GroundElement* ground = board.groundAt(column, row)) ground->inView = shown;
        for (bool horizontal : {true, false})
            if (Rope* rope = board.ropeAt(column, row, horizontal)) rope->inView = shown;
    };
    // What is seen comes last: of a large block one cell is enough.
    for (const bool shown : {false, true})
        for (int column = 0; column < board.columns; ++column)
            for (int row = 0; row < board.rows; ++row)
                if (board.isShown(row) == shown) mark(column, row, shown);
    board.levelData->updateGravity(newBottom, newTop);
    showGround();
    if (match) controller.matches.resolveBest();
}

void LevelScreens::showGround() {
    const Board& board = liveBoard();
    if (board.isTall())
        showBetween(float(board.bottom) - 0.5f, float(board.top) + 0.5f);
    else
        ground_.createBackground(*board.levelConfig);
}

void LevelScreens::showBetween(float lower, float upper) {
    ground_.showBetween(*liveBoard().levelConfig, lower, upper);
}

void LevelScreens::moveToNext() {
    if (!movingOn_.running()) movingOn_ = start(moveOn());
}

// Out of view nothing is cleared or refilled, and the board would never come to rest again: another match of
// this screen may still run.
Sequence LevelScreens::moveOn() {
    co_await until([this] { return mode() == GameEnum::LevelMode::Play && controller.isSettled(); });
    setMode(GameEnum::LevelMode::MulDisplayMoveing);
    // Not before the new rows are in view, which is told the same way.
    const auto arrived = [](bool) {
        tellLevelLater(&LevelController::setMode, GameEnum::LevelMode::Play);
        tellGameLater(&LevelGame::takeTurn, false);
    };
    if (BoardCamera* display = boardCamera())
        liveBoard().tallLevel.moveToNext(*display, arrived, BoardCamera::tallLevelBottomOffset);
    else
        arrived(false);
}

Sequence LevelScreens::moveCameraOut() {
    tellGameLater(&LevelGame::moveBackgroundOut);
    if (const PlayScene* scene = PlayScene::instance(); scene && scene->gameCamera) {
        const Ref<Object> camera = &scene->gameCamera->object();
        while (camera->position().y < 20) {
            camera->setPosition(camera->position() + Vec3{0, 1});
            co_await nextFrame();
        }
        camera->setPosition(camera->position() + Vec3{20, 0});
    }
    LevelGame::current().moveBarsOut();
}

void LevelScreens::hideBoard() {
    // Other screens of a tall level are just there when the camera comes to them.
    const Board& board = liveBoard();
    for (int column = 0; column < board.columns; ++column)
        for (int row = board.bottom; row <= board.top; ++row) forEachIn(board, {column, row}, hide);
}

bool LevelScreens::popUpCell(Cell cell) { return forEachIn(liveBoard(), cell, popUp); }

}  // namespace engine
