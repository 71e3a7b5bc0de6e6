// What stands on the board tells the controller (tell_level.h).
#include "engine/board/block.h"
#include "engine/board/busy_count.h"
#include "engine/board/level_data.h"
#include "engine/core/player.h"
#include "engine/level/level_controller.h"
#include "engine/pieces/fall_map.h"

namespace engine {

using enum GameEnum::GameModes;

void LevelController::setUnderBoss(Cell cell, const Footprint& footprint, bool covered) {
    for (const auto& part : footprint) {
        const int column = cell.x + part.column, row = cell.y + part.row;
        BoardState::instance().underBoss.set(column, row, covered);
        FallMap::instance().setCover(column, row, covered);
    }
}

void LevelController::setUnderWall(Cell cell, const Footprint& footprint, bool covered) {
    for (const auto& part : footprint) {
        const int column = cell.x + part.column, row = cell.y + part.row;
        BoardState::instance().underWall.set(column, row, covered);
        FallMap::instance().setGhostWall(column, row, covered);
    }
}

void LevelController::setUnderCurtain(Cell cell, const Footprint& footprint, Ref<Element> curtain) {
    setUnderWall(cell, footprint, bool(curtain));
    for (const auto& part : footprint)
        BoardState::instance().curtains.set(cell.x + part.column, cell.y + part.row, curtain);
}

void LevelController::emptyLater(int column, int row, float delay) {
    start(setBlockLater(nullptr, column, row, delay));
}

Sequence LevelController::setBlockLater(Ref<Block> block, int column, int row, float delay) {
    level->addBlockToCome(column, row);
    BusyCount noMoveCheck(&Holds::judgement);
    co_await seconds(delay);
    noMoveCheck.release();
    if (level->hasBlockToCome(column, row)) level->setMiddleBlock(block.get(), column, row);
    resolveBestMatch();
}

void LevelController::holdJudgement(int by) {
    int& count = BoardState::instance().holds.judgement;
    count += by;
    if (count == 0) resolveMatchOf(0);
}

void LevelController::goOn() {
    if ((gameMode() == Play || gameMode() == Hint) && !isLevelCompleted()) resolveBestMatch();
}

void LevelController::addFruit(Ref<Jewel> fruit) {
    if (fruit) level->levelData->fruits.push_back(fruit);
}
void LevelController::removeFruit(Ref<Jewel> fruit) { std::erase(level->levelData->fruits, fruit); }

const EventTable<LevelController> LevelController::events = {
    {"EVENT_QUIT_MAP",
     [](LevelController& m, const Payload& p) {
         if (!Player::instance().isTowerLevel()) return m.quitLevel();
         LevelGame::current().quitTower(p[0].as<GameEnum::LevelResult>());
     }},
    {"EVENT_ON_JEWEL_DESTROY",
     [](LevelController& m, const Payload& p) { m.countClearedJewel(p[0].as<Jewel>()->color); }},
};

}  // namespace engine
