#include "game/player/mini_game.h"

#include "engine/level/tell_level.h"

namespace game::MiniGame {

void countArrived() {
    State& game = state();
    ++game.collected;
    if (game.isOver || game.collected < game.toCollect) return;
    game.isOver = game.isWon = true;
    engine::tellLevel(&engine::LevelController::winIfComplete);
}

}  // namespace game::MiniGame
