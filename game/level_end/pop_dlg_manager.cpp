#include "game/level_end/pop_dlg_manager.h"

#include "engine/core/vavara_zodada_data.h"
#include "game/boosters/begin_item_win.h"
#include "game/home/gift_control.h"
#include "game/player/mini_games_config.h"
#include "game/shop/coin_shop.h"
#include "game/ui/popup_create.h"

namespace game {

using engine::EventSystem;

DESCRIBE(PopDlgManager) { c.field("outOfMoveDelay", &PopDlgManager::outOfMoveDelay_); }

const engine::EventTable<PopDlgManager> PopDlgManager::events = {
    {"EVENT_OPEN_OUTOFMOVE_DLG",
     [](PopDlgManager& m, const engine::Payload& p) {
         // A small game just ends.
         if (!MiniGamesConfig::IsGamesLevel) m.start(m.OnOutOfMovesCoFun(p[0].asCallback()));
     }},
};

Sequence PopDlgManager::OnOutOfMovesCoFun(Callback callback) {
    co_await seconds(outOfMoveDelay_);
    const bool tower = engine::VavaraZodadaData::Instance().isTowerLevel();
    const Ref<Object> board =
        PopupCreate::OpenPopup(Template(tower ? "UI/Play/TowerOutOfMoves" : "UI/Play/OutOfMoves"), true);
    EventSystem::Instance().PushEvent("EVENT_LEVEL_BUYMOVE_UI_SHOW");
    co_await until([board] { return !board; });
    EventSystem::Instance().PushEvent("EVENT_LEVEL_BUYMOVE_UI_EXIT");
    // Bought goods are still on their way, or the player buys coins.
    co_await until(
        [] { return !BeginItemWinControl::current && !CoinShop::window() && !GiftControl::anyLeft(); });
    callback();
}

}  // namespace game
