// The refill: new pieces in every empty cell where pieces enter the board.
#include "engine/board/block.h"
#include "engine/board/item.h"
#include "engine/board/item_configs.h"
#include "engine/board/level_data.h"
#include "engine/core/engine_config.h"
#include "engine/core/enum_facts.h"
#include "engine/core/hooks.h"
#include "engine/level/level_controller.h"
#include "engine/level/robots.h"
#include "engine/pieces/fall_map.h"
#include "engine/pieces/item_statistics.h"
#include "engine/pieces/power_up_planner.h"
#include "engine/pieces/settled_board.h"
#include "engine/rules/gravity_path.h"

namespace engine {

namespace {

// The next planned piece of an entry; none when it may be any piece.
std::shared_ptr<DropPathInfo> nextPlanned(PowerUpPlanner& plans, int column, int row) {
    // A plan without a colour counts as no plan, and its path is dropped too.
    const auto next = plans.takeNextDrop(column, row);
    return next && next->color != PieceColor::none ? next->dropPath : nullptr;
}

// A plain spawner below something that stands there fills its cell only until pieces come from above again;
// else those would hang over it.
bool givesWay(const engine::Spawn& spawn) {
    const GravityInfo* link = BoardState::instance().gravityAt(spawn.column, spawn.row);
    // Spawners at the head of a path, and those that make special things, don't give way.
    if (!link || !link->pre || !spawn.isPlain()) return false;
    bool ring;
    // The visitor never gives an answer, so the walk isn't cut short; it is made just to learn
    // whether the path closes into a ring. On a ring the spawner keeps filling its cell.
    walkUpstream(
        link, [](const GravityInfo&) { return std::optional<bool>(); }, ring);
    return !ring && FallMap::instance().willBeFilled(spawn.column, spawn.row);
}

}  // namespace

const JewelPool::ColorSwitches& LevelController::colorsToDrop() const {
    // Built once and shared by all calls, as the function returns a reference.
    static const JewelPool::ColorSwitches fiveColors = [] {
        JewelPool::ColorSwitches colors;
        for (PieceColor color : GameDefine::fiveColors) colors[color] = true;
        return colors;
    }();
    using enum GameEnum::GameModes;
    // In these two modes the level's own choice of colours is set aside.
    return gameMode() == ShowTime || gameMode() == LevelCleared ? fiveColors : *level->jewelCanBeDrop;
}

// Both dropJewels and canDrop begin with this test, so closing any one of these conditions stops
// the refill and also keeps canDrop from holding up the settled board.
bool LevelController::refillRuns() const {
    return level && isRefilling && BoardState::instance().allowMove && Jewel::jewelLockIds.empty();
}

// Where pieces come in without a spawner, from outside the board.
bool LevelController::isOpenEntry(const GravityInfo& entry) const {
    return level->isCellEmpty(entry.column, entry.row) &&
           !level->hasTeleporterExit(entry.column, entry.row) && !level->hasSpawner(entry.column, entry.row);
}

void LevelController::dropJewels() {
    if (!refillRuns() || BoardState::instance().fallHolds > 0) return;
    // Plans come first, since the drops below ask the planner for their next piece. The board is
    // counted before the drops as well, and dropFromSpawn adds its special pieces to that count.
    powerUpPlanner->planPowerUps();
    ItemStatistics::countBoard();
    const FallMap& fallMap = FallMap::instance();
    for (const auto& [key, spawn] : level->levelData->spawnDict)
        if (level->isCellEmpty(spawn->column, spawn->row) && !fallMap.isLocked(spawn->column, spawn->row) &&
            !givesWay(*spawn))
            dropFromSpawn(*spawn);
    // A cell whose spawner has just given way is still empty, but isOpenEntry turns down cells
    // with a spawner, so it isn't filled from here either.
    for (const GravityInfo* entry : BoardState::instance().dropGravityInfoList)
        if (isOpenEntry(*entry) && !fallMap.isLocked(entry->column, entry->row)) dropFromEntry(*entry);
}

// The colours that a random piece should not have when it enters there.
std::vector<PieceColor> LevelController::ignoredColors(int column, int row) const {
    std::vector<PieceColor> colors;
    // Keeps the list free of duplicates and of none, which would forbid nothing.
    const auto add = [&](PieceColor color) {
        if (color != PieceColor::none && std::ranges::find(colors, color) == colors.end())
            colors.push_back(color);
    };
    if (powerUpPlanner->dropDifferentColorJewel) {
        SettledBoard& settled = SettledBoard::instance();
        settled.refresh();
        // This replaces the whole list, so it must stay ahead of the two adds. The neighbours are
        // those of the cell where the piece would come to rest, not of the entry.
        colors = settled.neighborColors(settled.restingCellFrom({column, row}));
    }
    if (BoardState::instance().enableNoContinuousDrop) add(BoardState::instance().lastDropColor(column, row));
    add(powerUpPlanner->colorOfLongRun(column, row));
    return colors;
}

// The spawner chooses first; a planned colour may then replace its choice, but only for a plain
// piece of level 0 that the spawner allows to be replaced. Special items keep their place in the
// spawner's order.
void LevelController::dropFromSpawn(engine::Spawn& spawn) {
    const int column = spawn.column, row = spawn.row;
    const SpawnResult result = spawn.nextItem(ignoredColors(column, row), gameMode());
    if (!result.itemConfig) return;

    auto config = result.itemConfig;
    std::shared_ptr<DropPathInfo> path;
    const bool plain = EnumFacts::isJewel(config->itemType) && config->level == 0;
    if (plain && result.canBeReplace) path = nextPlanned(*powerUpPlanner, column, row);
    // A path without a colour keeps the spawner's own piece and is still handed to dropItem.
    if (path && path->color != PieceColor::none) config = ItemConfigs::instance().jewel(path->color);
    if (!config) return;
    Jewel* jewel = dropItem(config, {column, row}, spawn.dir, path);
    if (!jewel) return;
    if (jewel->canBeTapped()) jewel->setPowerUpTime(jewel->powerUpTime() - 0.3);
    if (result.iceShellLevel > 0) jewel->setIceLevel(result.iceShellLevel);
    // The count was taken before this piece existed, so a special one is added by hand; otherwise
    // later drops of the same pass would work with too low a number.
    if (!jewel->isNormal())
        ItemStatistics::changeCountInMap(config->itemType, 1, int(jewel->effectivePowerUp()));
}

void LevelController::dropFromEntry(const GravityInfo& entry) {
    const int column = entry.column, row = entry.row;
    const std::shared_ptr<DropPathInfo> path = nextPlanned(*powerUpPlanner, column, row);
    PieceColor color = path ? path->color : PieceColor::none;
    // A planned colour wins. A path without one takes a random colour with nothing ignored;
    // without a path, ignoredColors has its say. In both cases colorRepeats has the last word.
    if (color == PieceColor::none)
        color = colorRepeats.colorToDrop(
            column, row,
            jewelPool->randomColor(path ? std::vector<PieceColor>() : ignoredColors(column, row), true));
    // Planned colours are noted too, so that ignoredColors can keep the next piece here from
    // repeating them.
    BoardState::instance().setLastDropColor(column, row, color);
    const auto config = ItemConfigs::instance().jewel(color);
    dropItem(config, {column, row}, entry.dir, path);
}

// Makes the item one cell upstream, so that it falls in; answers its piece, if it is one.
Jewel* LevelController::dropItem(const std::shared_ptr<ItemConfig>& config, Cell cell,
                                 GameEnum::Direction4 dir, const std::shared_ptr<DropPathInfo>& path) {
    // Set before the item is made, so the board doesn't count as resting while something enters.
    setIsLanded(false);
    // The item lives only until this function returns, while its piece stays in use by the
    // callers.
    const std::unique_ptr<Item> item = Item::create(config, -1, true, AutoTestRobot::testing);
    if (!item) return nullptr;
    item->display(cell.x, cell.y, path);
    Jewel* jewel = item->jewel.get();
    if (jewel) {
        // The piece already belongs to its cell but is drawn one cell upstream. If the way leads
        // down into (3, 8), it starts at (3, 9) and its moveDir points from there to the cell.
        const Cell from = cell + ChainItemInfo::previousOffset(dir);
        jewel->isButterflyTarget = false;
        jewel->object().setPosition({float(from.x), float(from.y)});
        setFallSpeed(*jewel);
        jewel->moveDir = ChainItemInfo::directionBetween(from.x, from.y, cell.x, cell.y);
        jewel->moving = jewel->comesFromRefill = true;
        jewel->isLanded = false;
        jewel->comeThrough(jewel->moveDir, {float(cell.x), float(cell.y)});
    }
    // Anything but a normal piece is passed as none, so that it doesn't count as one more of a
    // colour.
    powerUpPlanner->countSameColorInRow(cell.x, cell.y,
                                        jewel && jewel->isNormal() ? jewel->color : PieceColor::none);
    return jewel;
}

// Fits a new piece to what is below it, nearest row first, so that it doesn't run into a slower
// one. decayType 1 adapts the gravity, decayType 0 the starting velocity. Row 0 isn't looked at.
void LevelController::setFallSpeed(Jewel& jewel) {
    const JewelMoveConfig& settings = moveSettings();
    constexpr float usual = -5;
    float velocity = usual;
    for (int row = jewel.row - 1; row > 0; --row) {
        const Jewel* below = level->jewelAt(jewel.column, row, true);
        const bool falling = below && !below->isLanded;
        const bool block = !below && level->blockAt(jewel.column, row);
        if (settings.decayType == 1) {
            // With a gravityDecay of 0.9 and a gravity of 20 below, the new piece gets 18, unless
            // dropGravity is less. If nothing below is falling, its gravity stays as it was.
            if (falling)
                jewel.gravity = std::min(settings.dropGravity, settings.gravityDecay * below->gravity);
            if (falling || block) return;
            continue;
        }
        // From row 8, a piece falling at -6 in row 7 gives -5.4 and ends the search. Two empty
        // rows with a block in row 5 give -6, -7 and then -8. A resting piece sets it back to -5,
        // and the search goes on.
        velocity = falling ? 0.9f * below->velocity : below ? usual : usual - float(jewel.row - row);
        if (falling || block) break;
    }
    if (settings.decayType == 0) jewel.velocityInitial = velocity;
}

// Unlike dropJewels, this ignores falling holds, locked cells and spawners that give way. An empty
// entry that is merely waiting therefore still counts, and isSettled stays false until it is
// filled.
bool LevelController::canDrop() const {
    if (!refillRuns()) return false;
    for (const auto& [key, spawn] : level->levelData->spawnDict)
        if (level->isCellEmpty(spawn->column, spawn->row)) return true;
    const auto& entries = BoardState::instance().dropGravityInfoList;
    return std::any_of(entries.begin(), entries.end(),
                       [this](const GravityInfo* entry) { return isOpenEntry(*entry); });
}

bool LevelController::shuffleBoard() {
    const bool possible = isPlayersTurn();
    if (possible) {
        hideHint();
        // Either flag stops the refill, so no pieces come in during the deal; without allowMove,
        // isPlayersTurn also refuses a second shuffle.
        isRefilling = BoardState::instance().allowMove = false;
        setIsLanded(false);
        start(this->dealBoard(false, true));
    }
    // Sent for a refused shuffle as well, so a chosen booster is cancelled in both cases.
    EventSystem::instance().sendNow("EVENT_CANCEL_BOOSTERS");
    return possible;
}

}  // namespace engine
