#include "game/ui/loading_bg_control.h"

#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/base/clock.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(LoadingBgControl) { c.field("LoadingText", &LoadingBgControl::LoadingText_); }

void LoadingBgControl::open() { PopupCreate::OpenOnce("UI/Loading/LoadingBg", "CanvasH2"); }

void LoadingBgControl::end(const std::string& error) {
    constexpr double toRead = 3;  // seconds
    if (auto* window = findComponent<LoadingBgControl>())
        window->ShowError(error, error.empty() ? 0 : toRead, true);
}

void LoadingBgControl::onEnable() { end_ = gameClock().now() + delay; }

void LoadingBgControl::ShowError(const std::string& errorStr, double waittime, bool close) {
    if (!errorStr.empty()) LoadingText_->setText(errorStr);
    if (close) end_ = gameClock().now() + waittime;
}

void LoadingBgControl::onUpdate() {
    Popup& window = *object().get<Popup>();
    if (!window.closing() && reached(gameClock().now(), end_)) window.Close();
}

}  // namespace game
