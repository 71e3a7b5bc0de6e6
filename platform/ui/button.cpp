#include "platform/ui/button.h"

namespace platform {

DESCRIBE(Button) {
    c.field("click", &Button::click);
    c.operation("Press", &Button::press);
}

void Button::press() {
    if (!interactable()) return;
    const Ref<Button> self = this;  // the first listener may take it away
    invoke(click);
    if (self) clicked.call();
}

void Button::onClick(const PointerEvent& event) {
    if (!interactable() || event.button != MouseButton::left) return;
    tellUsed();
    press();
}

}  // namespace platform
