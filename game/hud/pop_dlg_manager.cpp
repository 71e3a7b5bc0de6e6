#include "game/hud/pop_dlg_manager.h"

#include "engine/board/kw_map_data.h"
#include "game/ui/popup_create.h"

namespace game {

using engine::EventSystem;
using engine::KwMapData;
using enum engine::GameEnum::GameModes;

DESCRIBE(PopDlgManager) { c.field("outOfMoveDelay", &PopDlgManager::outOfMoveDelay_); }

const engine::EventTable<PopDlgManager> PopDlgManager::events = {
    {"EVENT_OPEN_OUTOFMOVE_DLG",
     [](PopDlgManager& m, const engine::Payload& p) { m.start(m.OnOutOfMovesCoFun(p[0].asCallback())); }},
};

Sequence PopDlgManager::OnOutOfMovesCoFun(Callback callback) {
    co_await seconds(outOfMoveDelay_);
    const Ref<Object> board = PopupCreate::OpenPopup(Template("UI/Play/OutOfMoves"), true);
    if (!board) KwMapData::Instance().gameMode = OutOfMoves;
    EventSystem::Instance().PushEvent("EVENT_LEVEL_BUYMOVE_UI_SHOW");
    co_await until([board] { return !board; });
    EventSystem::Instance().PushEvent("EVENT_LEVEL_BUYMOVE_UI_EXIT");
    // Bought goods are still on their way.
    co_await until([] { return KwMapData::Instance().gameMode != Paused; });
    callback();
}

}  // namespace game
