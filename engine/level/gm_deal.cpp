// How the board gets its pieces: the first deal from the level's file or from its save, and new deals of
// those that lie there when no move is left.
#include <algorithm>

#include "engine/board/block.h"
#include "engine/board/level_data.h"
#include "engine/core/asset_pool.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/player_lives.h"
#include "engine/level/jumper_line_display.h"
#include "engine/level/level_background_display.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_save_data.h"
#include "engine/level/robots.h"
#include "engine/pieces/held_jewels.h"
#include "platform/base/log.h"
#include "platform/base/random.h"
#include "platform/storage/settings.h"

namespace engine {

namespace {

// How many arrangements of the old pieces rebuild tries before it gives them up for new ones.
constexpr int attempts = 7;

// Building a list through this shuffles it on the way; pickUp and rebuild both rely on it.
template <class T>
void insertAnywhere(std::vector<T>& list, T value) {
    const int place = Random::shared().range(0, int(list.size()));
    list.insert(list.begin() + place, std::move(value));
}

}  // namespace

// Opens a deal; finishDeal closes it, but doesn't touch the game mode, which stays Spawn until
// someone changes it. The background and the count of cells are set up only for a level's first
// deal.
void LevelController::prepareDeal(bool initial) {
    jewelPool->chooseColorPool({}, colorsToDrop());
    spawning_ = true;
    HeldJewels::instance().reset();
    setGameMode(GameEnum::GameModes::Spawn);
    if (!initial) return;
    levelBackgroundDisplay_->createBackground(*level->levelConfig);
    BoardState::instance().availableCellCount = level->levelData->visibleCellCount();
}

void LevelController::finishDeal() {
    setIsLanded(true);
    isRefilling = BoardState::instance().allowMove = true;
    spawning_ = false;
}

// Takes a piece off the board that may lie elsewhere after a new deal.
bool LevelController::pickUp(Cell cell, Pieces& taken) {
    Jewel* jewel = level->jewelInViewAt(cell.x, cell.y);
    if (!jewel || !canBeDealtAgain(*jewel) || level->isUnderBlock(cell.x, cell.y)) return false;
    AssetPool::instance().showEffect("resetJewelEffect", {float(cell.x), float(cell.y)});
    jewel->vanish();
    insertAnywhere(taken, Ref<Jewel>(jewel));
    return true;
}

// Takes pieces off along the diagonals, lets rebuild find an arrangement with a move, shows the
// pieces along the same diagonals, then waits for the board to be quiet. A first deal skips the
// rebuilding and creates its cells from the level's data.
Sequence LevelController::dealBoard(bool initial, bool byBooster) {
    if (initial) co_await nextFrame();
    if (isLevelCompleted()) co_return;
    prepareDeal(initial);

    const auto diagonals = dealDiagonals(level->columns, level->rows);
    Grid<bool> cleared;
    Pieces taken;  // off the board, in random order
    for (const auto& diagonal : diagonals) {
        for (Cell cell : diagonal)
            if (pickUp(cell, taken)) cleared.set(cell.x, cell.y, true);
        // Two frames for each diagonal make the pieces vanish as a wave; ten diagonals take 20
        // frames.
        co_await nextFrame();
        co_await nextFrame();
    }
    // Must be read before rebuild, which takes the list over and may return an empty one.
    const bool piecesMoved = initial || !taken.empty();
    if (!initial) {
        co_await seconds(0.3);
        taken = rebuild(std::move(taken), cleared, byBooster);
    }

    hideHint();
    EventSystem::instance().send("EVENT_HINTHAND_CLOSEHINT");
    // rebuild gathers its cells along these same diagonals, and the pieces are handed out here in
    // the order it returns them. Change one walk without the other and the board shown may differ
    // from the one tested for a move.
    size_t next = 0;
    for (const auto& diagonal : diagonals) {
        for (Cell cell : diagonal) {
            if (level->jewelInViewAt(cell.x, cell.y) || level->isUnderBlock(cell.x, cell.y)) continue;
            if (initial) {
                setBlocks(level->levelData->create(cell.x, cell.y, AutoTestRobot::testing));
            } else if (canHoldJewel(cell.x, cell.y) && cleared.get(cell.x, cell.y)) {
                // When the pieces run out, new ones fill the cleared cells that are left; after a
                // failed rebuild that is each of them.
                if (next < taken.size())
                    placeJewel(*taken[next++], cell, true);
                else
                    createJewel(cell.x, cell.y);
            }
        }
        // A first deal has no pause in this loop, so its cells are all created within one frame.
        if (!initial) co_await nextFrame();
    }
    if (initial) {
        noteTutorialShown();
        EventSystem::instance().sendNow("EVENT_INITIAL_COMPLETE");
        jumpLineDisplay_->display(level->levelConfig->jumpLineDict);
    }
    finishDeal();
    // Noted before the wait, so it tells how the pieces lay right after the deal.
    const bool allLanded = jewelPool->haveAllJewelsLanded();
    if (piecesMoved) {
        co_await until([this] { return isQuiet(); });
        if (allLanded) startElementTurns(true);
        co_await nextFrame();
    }
    // The waits above give other code time to change the mode; only a mode that is still Spawn is
    // turned into Play.
    if (!initial && gameMode() == GameEnum::GameModes::Spawn) {
        setGameMode(GameEnum::GameModes::Play);
        if (!isLevelCompleted()) reshuffleIfStuck();
    }
    EventSystem::instance().sendNow("EVENT_GAMEMANAGER_SPAWN_COMPLETE", initial);
    if (byBooster) resolveBestMatch();
}

// Follows the first deal of dealBoard, but creates each cell from the three layers of the save,
// and has no pieces to pick up.
Sequence LevelController::dealSavedBoard() {
    using enum GameEnum::CellLayer;
    co_await nextFrame();
    prepareDeal(true);
    const LevelSaveData& saved = LevelSaver::instance().levelSaveData;
    for (const auto& diagonal : dealDiagonals(level->columns, level->rows))
        for (Cell cell : diagonal)
            setBlocks(level->levelData->createFromSave(
                cell.x, cell.y,
                {saved.elementAt(bottomJewel, cell.x, cell.y), saved.elementAt(middileJewel, cell.x, cell.y),
                 saved.elementAt(topJewel, cell.x, cell.y)}));
    noteTutorialShown();
    EventSystem::instance().sendNow("EVENT_INITIAL_COMPLETE");
    finishDeal();
    const bool allLanded = jewelPool->haveAllJewelsLanded();
    co_await until([this] { return isQuiet(); });
    if (allLanded) startElementTurns(true);
    co_await nextFrame();
    EventSystem::instance().sendNow("EVENT_GAMEMANAGER_SPAWN_COMPLETE", true);
    // The file stays until the next snapshot replaces it: the level may be killed again before its next move.
    LevelSaver::instance().hasSaveData = false;
}

// Only plain pieces in view are dealt again; power-ups, colour bubbles, locked and special pieces
// keep their cells.
bool LevelController::canBeDealtAgain(const Jewel& jewel) {
    return jewel.powerUp() == 0 && !jewel.isColorBubble && !jewel.isLocked() && !jewel.isSpecial() &&
           jewel.inView();
}

bool LevelController::canHoldJewel(int column, int row) const {
    const int type = level->levelData->cellType(column, row);
    return type != int(GameEnum::CellType::none) && type != int(GameEnum::CellType::open);
}

// Places the pieces, still hidden, so that a move is possible; none when that can't be had.
LevelController::Pieces LevelController::rebuild(Pieces taken, const Grid<bool>& cleared, bool byBooster) {
    // The cells to fill are those that were cleared, can hold a piece and are free now. The
    // colours are read for the whole board, so that spreadPieces also knows the pieces that
    // stayed.
    std::vector<Cell> cells;
    DealColors colors;
    for (const auto& diagonal : dealDiagonals(level->columns, level->rows))
        for (Cell cell : diagonal) {
            colors.set(cell, colorAt(cell));
            if (cleared.get(cell.x, cell.y) && canHoldJewel(cell.x, cell.y) &&
                !level->jewelInViewAt(cell.x, cell.y) && !level->isUnderBlock(cell.x, cell.y))
                cells.push_back(cell);
        }
    // With 7 attempts the pieces are tested seven times and shuffled six times in between.
    for (int attempt = 1;; ++attempt) {
        std::vector<PieceColor> pieceColors;
        for (const auto& jewel : taken) pieceColors.push_back(jewel->color);
        Pieces placed;
        // dealt.piece is an index into taken, which is why pieceColors is built anew in the same
        // order on each attempt. A piece that gets no cell drops out of the list.
        for (const DealtPiece& dealt : spreadPieces(colors, cells, pieceColors, !byBooster)) {
            placed.push_back(taken[size_t(dealt.piece)]);
            placeJewel(*placed.back(), dealt.cell, false);
        }
        taken = std::move(placed);

        // The flag is set only while firstMove searches, and is cleared before any return.
        for (const auto& jewel : taken) jewel->inResetCache = true;
        const bool moveLeft = level->firstMove()->length > 0;
        for (const auto& jewel : taken) jewel->inResetCache = false;
        if (moveLeft) return taken;
        if (attempt == attempts) {
            logInfo("Reset Jewel Fail, Create Jewel");
            // An empty list makes dealBoard create new pieces for the cleared cells.
            return {};
        }
        Pieces shuffled;
        for (const auto& jewel : taken) insertAnywhere(shuffled, jewel);
        taken = std::move(shuffled);
    }
}

// Called twice for a piece that is dealt again: by rebuild without showing it, to test the
// arrangement, and by dealBoard to show it. The object is activated before its clip is played.
void LevelController::placeJewel(Jewel& jewel, Cell cell, bool show) {
    if (show) jewel.object().setActive(true);
    jewel.setCell(cell.x, cell.y);
    jewel.object().setPosition({float(cell.x), float(cell.y)});
    jewel.isLanded = true;
    if (show) jewel.playClip("Appear");
}

// The cell stays empty when the pool has no piece to give.
void LevelController::createJewel(int column, int row) {
    const PieceColor color = randomColorToDeal(column, row, true);
    if (Jewel* jewel = jewelPool->takeJewel(color, nullptr)) placeJewel(*jewel, {column, row}, true);
}

// Enters a block at each cell it covers, as offsets from its own: a block of cell (3, 5) with
// offset (1, 0) is also found at (4, 5). CLOUND and CHAIN go to the top layer, others to the
// middle one.
void LevelController::setBlocks(const LevelCell& cell) {
    for (const LevelCell::Blocks& blocks : cell.blockInfo) {
        const bool top = blocks.block->itemType == GameEnum::ItemType::CLOUND ||
                         blocks.block->itemType == GameEnum::ItemType::CHAIN;
        for (Cell offset : blocks.cells) {
            if (top)
                level->setTopBlock(blocks.block.get(), cell.column + offset.x, cell.row + offset.y);
            else
                level->setMiddleBlock(blocks.block.get(), cell.column + offset.x, cell.row + offset.y);
        }
    }
    if (cell.isDragon()) --BoardState::instance().bananaLeft;
}

// Kept per level, so lesson 12 sets "tutorial-shown-12".
void LevelController::noteTutorialShown() {
    if (!level->isLesson || PlayerLives::instance().runsManyLevels) return;
    Settings::shared().setText("tutorial-shown-" + std::to_string(level->levelNumber), "yes");
}

void LevelController::startElementTurns(bool spawning) {
    EventSystem::instance().sendNow("EVENT_START_AUTO_PROCESS", spawning);
}

// Paused isn't among these modes; reshuffleIfStuck deals with it separately.
bool LevelController::hasEnded() const {
    using enum GameEnum::GameModes;
    constexpr GameEnum::GameModes ends[] = {LevelCleared, ShowTime, OutOfMoves, TimeUp, MissionFailed, Quit};
    return std::ranges::find(ends, gameMode()) != std::end(ends);
}

// Saves the board at rest, then offers moves if none are left, and deals again only if there is
// neither a move nor a piece to tap. The offer comes first, so a player without moves gets no new
// deal.
void LevelController::reshuffleIfStuck() {
    using enum GameEnum::GameModes;
    // What still moves on the board of a level that has ended starts nothing, and writes no save of it.
    if (hasEnded() || isHeld() || !noteLanded() || !isSettled()) return;

    const BoardHooks& game = BoardHooks::instance();
    const bool quiet = !game.isSomethingRunning();
    // Not before the level has been paid for.
    if (quiet && !starting_) LevelSaver::instance().takeLevelSnapshot(*this);
    const bool hasMove = level->firstMove()->length > 0;
    if (gameMode() == Play && level->maxMoves > 0 && BoardState::instance().moveCount < 1 && quiet &&
        !game.isLevelCompleted())
        return offerMoves();
    // A paused level is looked at again when it goes on, and so is the next screen.
    if (hasMove || gameMode() == Paused || movingOn_.running() || !findTaps().empty()) return;
    // Moves and refilling stay off until finishDeal turns them on again.
    isRefilling = BoardState::instance().allowMove = false;
    setIsLanded(false);
    setGameMode(Spawn);
    playSound("ItemResetSound");
    start(this->dealBoard(false, false));
}

}  // namespace engine
