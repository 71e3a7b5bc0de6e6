#include "game/ui/ui_animation.h"

namespace game {

DESCRIBE(UIAnimation) {
    c.field("ani", &UIAnimation::ani);
    c.operation("Open", &UIAnimation::Open);
    c.operation("Close", &UIAnimation::Close);
}

void UIAnimation::Open() {
    if (open_) return;
    open_ = true;
    object().setActive(true);
    ani->setBool("open", true);
}

void UIAnimation::Close() {
    if (!open_) return;
    open_ = false;
    ani->setBool("open", false);
}

}  // namespace game
