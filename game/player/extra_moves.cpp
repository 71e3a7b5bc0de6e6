#include "game/player/extra_moves.h"

#include "engine/core/engine_config.h"
#include "engine/core/goods_source.h"
#include "engine/core/goods_type.h"
#include "engine/level/parts/tally.h"
#include "engine/level/tell_level.h"
#include "game/hooks.h"
#include "game/player/player.h"
#include "game/player/player_reports.h"

namespace game {

using engine::GameEnum::GoodsType;

static const Hooks::Fill adding(Hooks::addToLevel, addMovesOf);

int movesOf(GoodsType good) {
    switch (good) {
        case GoodsType::threeMove:
            return 3;
        case GoodsType::fiveMove:
            return 5;
        case GoodsType::tenMove:
            return 10;
        case GoodsType::fifteenMove:
            return 15;
        case GoodsType::thirtyMove:
            return 30;
        default:
            return 0;
    }
}

void addMovesOf(GoodsType good, int count) {
    if (!engine::LevelController::current) return;
    engine::tellLevel(&engine::LevelTally::addMoves, movesOf(good) * count);
    // Moves that come for nothing in the first levels aren't worth a report.
    const Player& player = Player::instance();
    if (player.openedLevel <= engine::Engine::instance().engineConfig.getInt("FreeGetMoveLevel")) return;
    PlayerReports::instance().reportSpending(PlayerReports::placeOfSpending(), int(good), 1, false);
}

}  // namespace game
