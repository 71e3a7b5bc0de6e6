#include "game/ui/wait_win.h"

#include "engine/core/kw_game_data.h"
#include "game/ui/popup_create.h"
#include "platform/base/clock.h"

namespace game {

using engine::KwGameData::isShowWaiting;

DESCRIBE(ShopWaitWinCtrl) { c.field("icon", &ShopWaitWinCtrl::icon); }

void ShopWaitWinCtrl::Init(float seconds, std::function<void()> callback) {
    end_ = gameClock().now() + seconds;
    callback_ = std::move(callback);
}

void ShopWaitWinCtrl::onEnable() { isShowWaiting = true; }

void ShopWaitWinCtrl::onUpdate() {
    constexpr float turn = -240;  // degrees a second
    if (icon) icon->setLocalRotation(icon->localRotation() + turn * frameTime);
    if (callback_ && reached(gameClock().now(), end_)) callback_();
}

void ShopWaitWinCtrl::onDisable() { isShowWaiting = false; }

ShopWaitWinCtrl* WaitWin::OpenWaitWin(float seconds, std::function<void()> callback) {
    Object* canvas = PopupCreate::canvasFor("CanvasH2");
    if (isShowWaiting || !canvas) return nullptr;
    Object* window = clone(Template("UI/Shop/ShopWaitWin"), canvas);
    auto* control = window ? window->get<ShopWaitWinCtrl>() : nullptr;
    if (control && callback) control->Init(seconds, std::move(callback));
    return control;
}

void WaitWin::CloseWaitWin() {
    if (auto* control = findComponent<ShopWaitWinCtrl>()) destroyNow(&control->object());
}

}  // namespace game
