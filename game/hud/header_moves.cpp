#include "game/hud/header_moves.h"

#include "engine/board/board_state.h"
#include "engine/core/asset_pool.h"
#include "engine/core/engine_config.h"
#include "engine/core/goods_source.h"
#include "engine/core/goods_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/player.h"
#include "engine/level/level_controller.h"
#include "engine/level/play_scene.h"
#include "game/hooks.h"
#include "game/hud/message_feedback.h"
#include "game/player/mini_game.h"
#include "game/player/player_goods.h"

namespace game {

using engine::BoardState;
using engine::LevelController;
using engine::GameEnum::GoodsType;
using enum engine::GameEnum::LevelMode;

namespace {

const Hooks::Fill counter(Hooks::levelCounter, [](GoodsType good) -> Object* {
    const HeaderMoves* moves = HeaderMoves::current.get();
    return moves && moves->acting() && HeaderMoves::movesOf(good) > 0 ? &moves->object() : nullptr;
});
const Hooks::Fill adding(Hooks::addToLevel, [](GoodsType good, int count) {
    if (HeaderMoves* moves = HeaderMoves::current.get()) moves->addMovesOf(good, count);
});

constexpr int few = 5;  // moves left

}  // namespace

DESCRIBE(HeaderMoves) {
    using C = HeaderMoves;
    c.field("movesAddWaitTime", &C::movesAddWaitTime_).field("moveText", &C::moveText_);
    c.field("change", &C::change_).field("enough", &C::enough_).field("scarce", &C::scarce_);
    c.field("shootingEffect", &C::shootingEffect_).field("dogAnimator", &C::dogAnimator_);
    c.field("movesBackground", &C::movesBackground_);
}

void HeaderMoves::onEnable() {
    if (!MiniGame::isPlaying) return;
    // The small game stands where the number does.
    if (movesBackground_) movesBackground_->setActive(false);
    if (Object* game = engine::AssetPool::instance().take("MiniGamesBg", false)) {
        game->setParent(object().parent(), Keep::localPlacement);
        game->setActive(true);
    }
}

void HeaderMoves::set(int count) {
    BoardState::instance().run.movesLeft = std::max(count, 0);
    if (count < 1 && LevelController::current) LevelController::current->isLevelCompleted();
    show();
}

int HeaderMoves::movesLeft() { return BoardState::instance().run.movesLeft; }

void HeaderMoves::show() {
    const int shown = movesLeft();
    if (dogAnimator_) dogAnimator_->setInt("Moves", shown);
    if (!moveText_ || moveText_->text() == std::to_string(shown)) return;
    moveText_->setText(std::to_string(shown));
    moveText_->color = shown > few ? enough_ : scarce_;
    if (change_) change_->play("Change");
}

void HeaderMoves::showMove() {
    show();
    if (movesLeft() == few) start(warn());
}

void HeaderMoves::cheer() {
    if (dogAnimator_) dogAnimator_->setTrigger("Win");
}

void HeaderMoves::mourn() {
    if (dogAnimator_) dogAnimator_->setTrigger("Lost");
}

void HeaderMoves::showShot() {
    show();
    if (!shootingEffect_) return;
    shootingEffect_->setActive(false);
    shootingEffect_->setActive(true);
}

Sequence HeaderMoves::warn() {
    const engine::PlayScene* scene = engine::PlayScene::instance();
    if (!scene || !scene->moveNotEnough) co_return;
    const Ref<Object> ribbon = scene->moveNotEnough;
    while (MessageFeedback::current && MessageFeedback::current->showing()) co_await nextFrame();
    ribbon->setActive(true);
    engine::playSound("FewMovesSound");
}

void HeaderMoves::setMoves(int newMoves, int addMoves, bool oneByOne) {
    if (!acting()) return;
    if (oneByOne) {
        start(countUp(newMoves, addMoves));
    } else {
        set(newMoves);
    }
}

Sequence HeaderMoves::countUp(int from, int number) {
    const engine::PauseHold pause;
    co_await seconds(movesAddWaitTime_);
    for (int i = 1; i <= number; ++i) {
        set(from + i);
        co_await seconds(0.1);
    }
}

void HeaderMoves::addMoves(int addMoves) {
    if (!acting()) return;
    const int left = movesLeft();
    if (left == 0) BoardState::instance().run.boughtMoves += addMoves;
    set(left + addMoves);
}

int HeaderMoves::movesOf(GoodsType good) {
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

void HeaderMoves::addMovesOf(GoodsType good, int count) {
    using engine::GameEnum::SpendingReason;
    addMoves(movesOf(good) * count);
    // Moves that come for nothing in the first levels aren't worth a report.
    const engine::Player& player = engine::Player::instance();
    if (player.openedLevel <= engine::Engine::instance().engineConfig.getInt("FreeGetMoveLevel")) return;
    const SpendingReason where = player.isTowerLevel()   ? SpendingReason::towerLevel
                                 : player.isCrownLevel() ? SpendingReason::loopLevel
                                                         : SpendingReason::level;
    PlayerGoods::instance().reportSpending(where, int(good), 1, false);
}

}  // namespace game
