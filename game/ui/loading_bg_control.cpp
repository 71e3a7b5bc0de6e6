#include "game/ui/loading_bg_control.h"

#include "game/ui/popup.h"
#include "platform/base/clock.h"

namespace game {

DESCRIBE(LoadingBgControl) { c.field("LoadingText", &LoadingBgControl::LoadingText_); }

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
