#include "engine/core/player.h"
#include "game/boosters/arriving_goods.h"
#include "game/home/gift_window.h"
#include "game/level_end/mid_level_windows.h"
#include "game/player/mini_game.h"
#include "game/shop/coin_shop.h"
#include "game/ui/windows.h"

namespace game {

using engine::EventSystem;

DESCRIBE(MidLevelWindows) { c.field("outOfMoveDelay", &MidLevelWindows::outOfMoveDelay_); }

const engine::EventTable<MidLevelWindows> MidLevelWindows::events = {
    {"EVENT_OPEN_OUTOFMOVE_DLG",
     [](MidLevelWindows& m, const engine::Payload& p) {
         // A small game just ends.
         if (!MiniGame::isPlaying) m.start(m.offerMoves(p[0].asCallback()));
     }},
};

Sequence MidLevelWindows::offerMoves(Callback callback) {
    co_await seconds(outOfMoveDelay_);
    const bool tower = engine::Player::instance().isTowerLevel();
    const Ref<Object> board =
        Windows::open(Template(tower ? "UI/Play/TowerOutOfMoves" : "UI/Play/OutOfMoves"), true);
    EventSystem::instance().send("EVENT_LEVEL_BUYMOVE_UI_SHOW");
    co_await until([board] { return !board; });
    EventSystem::instance().send("EVENT_LEVEL_BUYMOVE_UI_EXIT");
    // Bought goods are still on their way, or the player buys coins.
    co_await until([] { return !ArrivingGoods::current && !CoinShop::window() && !GiftWindow::anyLeft(); });
    callback();
}

}  // namespace game
