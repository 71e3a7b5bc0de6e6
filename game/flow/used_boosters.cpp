// Boosters that the player uses in a level: where they are aimed, and what becomes of the button below.
#include "game/boosters/aimed_boosters.h"
#include "game/boosters/booster_on_block.h"
#include "game/boosters/can_use_booster.h"
#include "game/events/todays_tasks.h"
#include "game/flow/game_level_controller.h"
#include "game/hud/booster_bar.h"
#include "game/player/player_goods.h"
#include "game/player/player_messages.h"

namespace game {

using namespace engine;

bool GameLevelController::canUseBooster(Booster booster, Cell cell) {
    return game::canUseBooster(booster, cell);
}
void GameLevelController::useBoosterOnBlock(Vec3 point) { game::useBoosterOnBlock(point); }
void GameLevelController::sweepColumn(int column) {
    if (AimedBoosters* boosters = AimedBoosters::current.get()) boosters->useGlove(column);
}
void GameLevelController::sweepRow(int row) {
    if (AimedBoosters* boosters = AimedBoosters::current.get()) boosters->start(boosters->sweepRow(row));
}
void GameLevelController::strike(Cell cell) {
    if (AimedBoosters* boosters = AimedBoosters::current.get())
        boosters->start(boosters->strike(cell.x, cell.y));
}

void GameLevelController::spendBooster(GameEnum::GoodsType booster) {
    PlayerGoods::instance().change(booster, -1, 0);
    TodaysTasks::instance().count(Deed::boosterUsed);
    boostersChanged.sendLater();
}
void GameLevelController::disarmBooster(Booster used) {
    if (BoosterBar* bar = BoosterBar::current.get()) bar->cancelBoosters(used);
}

}  // namespace game
