// How the board gets its pieces: the first deal from the level's file or from its save, and new deals of
// those that lie there when no move is left.
#include <algorithm>

#include "engine/board/block.h"
#include "engine/board/level_data.h"
#include "engine/core/configure.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/hooks.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/level/game_manager.h"
#include "engine/level/jumper_line_display.h"
#include "engine/level/level_background_display.h"
#include "engine/level/level_save_data.h"
#include "engine/level/robots.h"
#include "engine/pieces/moving_jewel_manager.h"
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

void GameManager::prepareDeal(bool initial) {
    poolManager->SetColorPoolCurrentLevel({}, GetJewelCanDrop());
    spawing_ = true;
    MovingJewelManager::Instance().Reset();
    setGameMode(GameEnum::GameModes::Spawn);
    if (!initial) return;
    levBackgroundDisplay_->CreateBackGround(*level->levConfig);
    KwMapData::Instance().availableGirdCount = level->levData->GetVisiableGirdCount();
}

void GameManager::finishDeal() {
    setIsLanded(true);
    GameRunning = KwMapData::Instance().allowMove = true;
    spawing_ = false;
}

// Takes a piece off the board that may lie elsewhere after a new deal.
bool GameManager::pickUp(KwVector2Int cell, Pieces& taken) {
    Kw_Jewel* jewel = level->GetJewelInView(cell.x, cell.y);
    if (!jewel || !canBeDealtAgain(*jewel) || level->IsCoverByBlock(cell.x, cell.y)) return false;
    EngineAssetManager::Instance().ShowEffect("resetJewelEffect", {float(cell.x), float(cell.y)});
    jewel->SpawnEffect();
    insertAnywhere(taken, Ref<Kw_Jewel>(jewel));
    return true;
}

Sequence GameManager::Spawn(bool initial, bool IsUseItem) {
    if (initial) co_await nextFrame();
    if (IsLevelCompleted()) co_return;
    prepareDeal(initial);

    const auto diagonals = dealDiagonals(level->Columns, level->Rows);
    Grid<bool> cleared;
    Pieces taken;  // off the board, in random order
    for (const auto& diagonal : diagonals) {
        for (KwVector2Int cell : diagonal)
            if (pickUp(cell, taken)) cleared.set(cell.x, cell.y, true);
        co_await nextFrame();
        co_await nextFrame();
    }
    const bool piecesMoved = initial || !taken.empty();
    if (!initial) {
        co_await seconds(0.3);
        taken = rebuild(std::move(taken), cleared, IsUseItem);
    }

    CleanShowHint();
    EventSystem::Instance().PushEvent("EVENT_HINTHAND_CLOSEHINT");
    size_t next = 0;
    for (const auto& diagonal : diagonals) {
        for (KwVector2Int cell : diagonal) {
            if (level->GetJewelInView(cell.x, cell.y) || level->IsCoverByBlock(cell.x, cell.y)) continue;
            if (initial) {
                setBlocks(level->levData->Create(cell.x, cell.y, AutoTestRobot::testing));
            } else if (CanBeReset(cell.x, cell.y) && cleared.get(cell.x, cell.y)) {
                if (next < taken.size())
                    ResetJewel(*taken[next++], cell, true);
                else
                    CreateItem(cell.x, cell.y);
            }
        }
        if (!initial) co_await nextFrame();
    }
    if (initial) {
        noteTutorialShown();
        EventSystem::Instance().PushSynchronizationEvent("EVENT_INITIAL_COMPLETE");
        jumpLineDisplay_->Display(level->levConfig->jumpLineDict);
    }
    finishDeal();
    const bool allLanded = poolManager->AllJewelsLanded();
    if (piecesMoved) {
        co_await until([this] { return isQuiet(); });
        if (allLanded) StartAutoProcessCo(true);
        co_await nextFrame();
    }
    if (!initial && GameMode() == GameEnum::GameModes::Spawn) {
        setGameMode(GameEnum::GameModes::Play);
        if (!IsLevelCompleted()) CheckNoMoreMoves();
    }
    EventSystem::Instance().PushSynchronizationEvent("EVENT_GAMEMANAGER_SPAWN_COMPLETE", initial);
    if (IsUseItem) ProcessBestMatch();
}

Sequence GameManager::SpawnBySaveData() {
    using enum GameEnum::itemDataType;
    co_await nextFrame();
    prepareDeal(true);
    const LevelSaveData& saved = LevelSaveDataHandler::Instance().levelSaveData;
    for (const auto& diagonal : dealDiagonals(level->Columns, level->Rows))
        for (KwVector2Int cell : diagonal)
            setBlocks(
                level->levData->CreateBySaveData(cell.x, cell.y,
                                                 {saved.GetElementSaveData(bottomJewel, cell.x, cell.y),
                                                  saved.GetElementSaveData(middileJewel, cell.x, cell.y),
                                                  saved.GetElementSaveData(topJewel, cell.x, cell.y)}));
    noteTutorialShown();
    EventSystem::Instance().PushSynchronizationEvent("EVENT_INITIAL_COMPLETE");
    // Jumping elements have drawn what is left of their lines.
    constexpr int dogLine = GameDefine::DOG_INDEX;
    if (const std::vector<int>* line = findValue(level->levConfig->jumpLineDict, dogLine))
        jumpLineDisplay_->DisplayOneLine(dogLine, *line);
    finishDeal();
    const bool allLanded = poolManager->AllJewelsLanded();
    co_await until([this] { return isQuiet(); });
    if (allLanded) StartAutoProcessCo(true);
    co_await nextFrame();
    EventSystem::Instance().PushSynchronizationEvent("EVENT_GAMEMANAGER_SPAWN_COMPLETE", true);
    // The file stays until the next snapshot replaces it: the level may be killed again before its next move.
    LevelSaveDataHandler::Instance().HasSaveData = false;
}

bool GameManager::canBeDealtAgain(const Kw_Jewel& jewel) {
    return jewel.PowerUp() == 0 && !jewel.IsRandom && !jewel.IsLocked() && !jewel.IsBomb &&
           !jewel.IsSpecialJewel() && !jewel.IsDirt && jewel.inView();
}

bool GameManager::CanBeReset(int column, int row) const {
    const int type = level->levData->GetCellType(column, row);
    return type != int(GameEnum::cellType::NONE) && type != int(GameEnum::cellType::NOINT);
}

// Places the pieces, still hidden, so that a move is possible; none when that can't be had.
GameManager::Pieces GameManager::rebuild(Pieces taken, const Grid<bool>& cleared, bool IsUseItem) {
    std::vector<KwVector2Int> cells;
    DealColors colors;
    for (const auto& diagonal : dealDiagonals(level->Columns, level->Rows))
        for (KwVector2Int cell : diagonal) {
            colors.set(cell, colorAt(cell));
            if (cleared.get(cell.x, cell.y) && CanBeReset(cell.x, cell.y) &&
                !level->GetJewelInView(cell.x, cell.y) && !level->IsCoverByBlock(cell.x, cell.y))
                cells.push_back(cell);
        }
    for (int attempt = 1;; ++attempt) {
        std::vector<PieceColor> pieceColors;
        for (const auto& jewel : taken) pieceColors.push_back(pieceColorByName(jewel->color));
        Pieces placed;
        for (const DealtPiece& dealt : spreadPieces(colors, cells, pieceColors, !IsUseItem)) {
            placed.push_back(taken[size_t(dealt.piece)]);
            ResetJewel(*placed.back(), dealt.cell, false);
        }
        taken = std::move(placed);

        for (const auto& jewel : taken) jewel->inResetCache = true;
        const bool moveLeft = level->GetHint()->length > 0;
        for (const auto& jewel : taken) jewel->inResetCache = false;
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

void GameManager::ResetJewel(Kw_Jewel& jewel, KwVector2Int cell, bool show) {
    if (show) jewel.object().setActive(true);
    jewel.SetCoordinate(cell.x, cell.y);
    jewel.object().setPosition({float(cell.x), float(cell.y)});
    jewel.IsLanded = true;
    if (show) jewel.PlayAni("Appear");
}

void GameManager::CreateItem(int column, int row) {
    const std::string_view color = GetRandomColorInConfigWithoutTriple(column, row, true);
    if (Kw_Jewel* jewel = poolManager->GetPooledJewel(color, nullptr))
        ResetJewel(*jewel, {column, row}, true);
}

void GameManager::setBlocks(const LevelCell& cell) {
    for (const LevelCell::Blocks& blocks : cell.blockInfo) {
        const bool top = blocks.block->itemType == GameEnum::itemType::CLOUND ||
                         blocks.block->itemType == GameEnum::itemType::CHAIN;
        for (KwVector2Int offset : blocks.cells) {
            if (top)
                level->SetTopBlockLocation(blocks.block.get(), cell.col + offset.x, cell.row + offset.y);
            else
                level->SetBlockLocation(blocks.block.get(), cell.col + offset.x, cell.row + offset.y);
        }
    }
    if (cell.isDragon()) --KwMapData::Instance().BananaLeft;
}

void GameManager::noteTutorialShown() {
    if (!level->ShowHint || Configure::Instance().AutoRunLevel) return;
    Settings::shared().setText("tutorial-shown-" + std::to_string(level->LevelNumber), "yes");
}

void GameManager::StartAutoProcessCo(bool spawning) {
    EventSystem::Instance().PushSynchronizationEvent("EVENT_START_AUTO_PROCESS", spawning);
}

bool GameManager::hasEnded() const {
    using enum GameEnum::GameModes;
    constexpr GameEnum::GameModes ends[] = {LevelCleared, ShowTime, OutOfMoves, TimeUp, MissionFailed, Quit};
    return std::ranges::find(ends, GameMode()) != std::end(ends);
}

void GameManager::CheckNoMoreMoves() {
    using enum GameEnum::GameModes;
    // What still moves on the board of a level that has ended starts nothing, and writes no save of it.
    if (hasEnded() || isHeld() || !noteLanded() || !isSettled()) return;

    const KwMapDataDelegate& game = KwMapDataDelegate::Instance();
    const bool quiet = !game.IsSomeThingRunning();
    // Not before the level has been paid for.
    if (quiet && !initing_) LevelSaveDataHandler::Instance().TakeLevelSnapshot(*this);
    const bool hasMove = level->GetHint()->length > 0;
    if (GameMode() == Play && level->MaxMoves > 0 && KwMapData::Instance().moveCount < 1 && quiet &&
        !game.Level_IsLevelCompleted())
        return OnOutOfMoves();
    // A paused level is looked at again when it goes on, and so is the next screen.
    if (hasMove || GameMode() == Paused || movingOn_.running() || !findTaps().empty()) return;
    GameRunning = KwMapData::Instance().allowMove = false;
    setIsLanded(false);
    setGameMode(Spawn);
    playSound("ItemResetSound");
    start(this->Spawn(false, false));
}

}  // namespace engine
