#include <algorithm>

#include "engine/board/block.h"
#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/player_lives.h"
#include "engine/core/power_up_type.h"
#include "engine/level/jump_line_display.h"
#include "engine/level/level_background_display.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_saver.h"
#include "engine/level/robots.h"
#include "engine/pieces/held_jewels.h"
#include "platform/base/log.h"
#include "platform/base/random.h"
#include "platform/storage/settings.h"

namespace engine {

namespace {

constexpr int attempts = 7;

template <class T>
void insertAnywhere(std::vector<T>& list, T value) {
    const int place = Random::shared().range(0, int(list.size()));
    list.insert(list.begin() + place, std::move(value));
}

}  // namespace

LevelDeal::LevelDeal(LevelController& controller)
    : LevelPart(controller),
      background_(std::make_unique<LevelBackgroundDisplay>()),
      jumpLines_(std::make_unique<JumpLineDisplay>()) {}

LevelDeal::~LevelDeal() = default;

void LevelDeal::prepareDeal(bool initial) {
    pieces().chooseColorPool({}, controller.refill.colorsToDrop());
    running_ = true;
    HeldJewels::instance().reset();
    setMode(GameEnum::LevelMode::Spawn);
    if (!initial) return;
    background_->createBackground(*liveBoard().levelConfig);
}

void LevelDeal::finishDeal() {
    controller.setIsLanded(true);
    controller.refill.isRefilling = liveLevel().allowMove = true;
    running_ = false;
}

// Takes a piece off the board that may lie elsewhere after a new deal.
bool LevelDeal::pickUp(Cell cell, Pieces& taken) {
    Jewel* jewel = liveBoard().jewelInViewAt(cell.x, cell.y);
    if (!jewel || !canBeDealtAgain(*jewel) || liveBoard().isUnderBlock(cell.x, cell.y)) return false;
    AssetPool::instance().showEffect("resetJewelEffect", {float(cell.x), float(cell.y)});
    jewel->look.vanish();
    insertAnywhere(taken, Ref<Jewel>(jewel));
    return true;
}

Sequence LevelDeal::dealBoard(bool initial, bool byBooster) {
    if (initial) co_await nextFrame();
    if (controller.winIfComplete()) co_return;
    prepareDeal(initial);

    const auto diagonals = dealDiagonals(liveBoard().columns, liveBoard().rows);
    Grid<bool> cleared;
    Pieces taken;  // off the board, in random order
    for (const auto& diagonal : diagonals) {
        for (Cell cell : diagonal)
            if (pickUp(cell, taken)) cleared.set(cell.x, cell.y, true);
        co_await nextFrame();
        co_await nextFrame();
    }
    const bool piecesMoved = initial || !taken.empty();
    if (!initial) {
        co_await seconds(0.3);
        taken = rebuild(std::move(taken), cleared, byBooster);
    }

    controller.hint.hide();
    tellGameLater(&LevelGame::stopPointing);
    size_t next = 0;
    for (const auto& diagonal : diagonals) {
        for (Cell cell : diagonal) {
            if (liveBoard().jewelInViewAt(cell.x, cell.y) || liveBoard().isUnderBlock(cell.x, cell.y))
                continue;
            if (initial) {
                setBlocks(liveBoard().levelData->create(cell.x, cell.y, AutoTest::testing));
            } else if (canHoldJewel(cell.x, cell.y) && cleared.get(cell.x, cell.y)) {
                if (next < taken.size())
                    placeJewel(*taken[next++], cell, true);
                else
                    createJewel(cell.x, cell.y);
            }
        }
        if (!initial) co_await nextFrame();
    }
    if (initial) {
        noteTutorialShown();
        LevelGame::current().filled();
        jumpLines_->display(liveBoard().levelConfig->jumpLines);
    }
    finishDeal();
    const bool allLanded = pieces().haveAllJewelsLanded();
    if (piecesMoved) {
        co_await until([this] { return controller.isQuiet(); });
        if (allLanded) LevelGame::current().takeTurn(true);
        co_await nextFrame();
    }
    if (!initial && mode() == GameEnum::LevelMode::Spawn) {
        setMode(GameEnum::LevelMode::Play);
        if (!controller.winIfComplete()) controller.endTurn();
    }
    LevelGame::current().dealt(initial);
    if (byBooster) controller.matches.resolveBest();
}

Sequence LevelDeal::dealSavedBoard() {
    using enum GameEnum::CellLayer;
    co_await nextFrame();
    prepareDeal(true);
    const LevelSaveData& saved = LevelSaver::instance().levelSaveData;
    for (const auto& diagonal : dealDiagonals(liveBoard().columns, liveBoard().rows))
        for (Cell cell : diagonal)
            setBlocks(liveBoard().levelData->createFromSave(
                cell.x, cell.y,
                {saved.elementAt(bottomJewel, cell.x, cell.y), saved.elementAt(middileJewel, cell.x, cell.y),
                 saved.elementAt(topJewel, cell.x, cell.y)}));
    noteTutorialShown();
    LevelGame::current().filled();
    finishDeal();
    const bool allLanded = pieces().haveAllJewelsLanded();
    co_await until([this] { return controller.isQuiet(); });
    if (allLanded) LevelGame::current().takeTurn(true);
    co_await nextFrame();
    LevelGame::current().dealt(true);
    // The file stays until the next snapshot replaces it: the level may be killed again before its next move.
    LevelSaver::instance().hasSave = false;
}

bool LevelDeal::canBeDealtAgain(const Jewel& jewel) {
    return !jewel.hasPowerUp() && !jewel.isColorBubble && !jewel.isLocked() && !jewel.isSpecial() &&
           jewel.inView();
}

bool LevelDeal::canHoldJewel(int column, int row) const {
    const int type = liveBoard().levelData->cellType(column, row);
    return type != int(GameEnum::CellType::none) && type != int(GameEnum::CellType::open);
}

// Places the pieces, still hidden, so that a move is possible; none when that can't be had.
LevelDeal::Pieces LevelDeal::rebuild(Pieces taken, const Grid<bool>& cleared, bool byBooster) {
    std::vector<Cell> cells;
    DealColors colors;
    for (const auto& diagonal : dealDiagonals(liveBoard().columns, liveBoard().rows))
        for (Cell cell : diagonal) {
            colors.set(cell, pieces().colorAt(cell));
            if (cleared.get(cell.x, cell.y) && canHoldJewel(cell.x, cell.y) &&
                !liveBoard().jewelInViewAt(cell.x, cell.y) && !liveBoard().isUnderBlock(cell.x, cell.y))
                cells.push_back(cell);
        }
    for (int attempt = 1;; ++attempt) {
        std::vector<PieceColor> pieceColors;
        for (const auto& jewel : taken) pieceColors.push_back(jewel->color);
        Pieces placed;
        for (const DealtPiece& dealt : spreadPieces(colors, cells, pieceColors, !byBooster)) {
            placed.push_back(taken[size_t(dealt.piece)]);
            placeJewel(*placed.back(), dealt.cell, false);
        }
        taken = std::move(placed);

        for (const auto& jewel : taken) jewel->claims.deal = true;
        const bool moveLeft = liveBoard().firstMove()->length > 0;
        for (const auto& jewel : taken) jewel->claims.deal = false;
        if (moveLeft) return taken;
        if (attempt == attempts) {
            logInfo("Reset Jewel Fail, Create Jewel");
            return {};
        }
        Pieces shuffled;
        for (const auto& jewel : taken) insertAnywhere(shuffled, jewel);
        taken = std::move(shuffled);
    }
}

void LevelDeal::placeJewel(Jewel& jewel, Cell cell, bool show) {
    if (show) jewel.object().setActive(true);
    jewel.setCell(cell.x, cell.y);
    jewel.object().setPosition({float(cell.x), float(cell.y)});
    jewel.fall.landed = true;
    if (show) jewel.look.playClip("Appear");
}

void LevelDeal::createJewel(int column, int row) {
    const PieceColor color = pieces().colorToDeal({column, row}, true);
    if (Jewel* jewel = pieces().takeJewel(color, nullptr)) placeJewel(*jewel, {column, row}, true);
}

void LevelDeal::createPowerUpJewel(int column, int row) {
    if (liveBoard().blockInViewAt(column, row) || liveBoard().jewelInViewAt(column, row)) return;
    const PieceColor color = pieces().colorToDeal({column, row}, true);
    Jewel* jewel = pieces().takeJewel(color, nullptr);
    if (!jewel) return;
    placeJewel(*jewel, {column, row}, true);
    jewel->fall.landed = false;  // it settles like a piece that fell
    constexpr GameEnum::PowerUpType kinds[] = {GameEnum::PowerUpType::BOMB, GameEnum::PowerUpType::LINE,
                                               GameEnum::PowerUpType::MISSILE};
    jewel->setPowerUp(kinds[Random::shared().range(0, 3)], Random::shared().range(0, 2) == 0);
}

void LevelDeal::setBlocks(const LevelCell& cell) {
    for (const LevelCell::Blocks& blocks : cell.blockInfo) {
        const bool top = blocks.block->itemType == GameEnum::ItemType::CLOUND ||
                         blocks.block->itemType == GameEnum::ItemType::CHAIN;
        for (Cell offset : blocks.cells) {
            if (top)
                liveBoard().setTopBlock(blocks.block.get(), cell.column + offset.x, cell.row + offset.y);
            else
                liveBoard().setMiddleBlock(blocks.block.get(), cell.column + offset.x, cell.row + offset.y);
        }
    }
}

void LevelDeal::noteTutorialShown() {
    if (!liveLevel().isLesson || PlayerLives::instance().runsManyLevels) return;
    Settings::shared().setText("tutorial-shown-" + std::to_string(liveLevel().start.number), "yes");
}

bool LevelDeal::dealAnew() {
    const bool possible = controller.isPlayersTurn();
    if (possible) {
        controller.hint.hide();
        controller.refill.isRefilling = liveLevel().allowMove = false;
        controller.setIsLanded(false);
        start(dealBoard(false, true));
    }
    LevelGame::current().disarmBooster({});
    return possible;
}

Jewel* LevelDeal::spawnJewel(int column, int row) {
    Jewel* piece = pieces().takeJewel(pieces().randomColor({}, true), nullptr);
    if (!piece) return nullptr;
    piece->object().setActive(true);
    piece->setCell(column, row);
    piece->object().setPosition({float(column), float(row)});
    piece->claims.missile = false;
    piece->fall.landed = true;
    piece->look.playClip("Appear");
    return piece;
}

}  // namespace engine
