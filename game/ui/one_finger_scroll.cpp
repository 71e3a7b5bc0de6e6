#include "game/ui/one_finger_scroll.h"
#include "platform/input/input.h"

namespace game {

DESCRIBE(OneFingerScroll) {}

bool OneFingerScroll::onDragBegin(const PointerEvent& event) {
    return Input::shared().touchCount() <= 1 && ScrollView::onDragBegin(event);
}

void OneFingerScroll::onDrag(const PointerEvent& event) {
    const int before = std::exchange(fingers_, Input::shared().touchCount());
    if (fingers_ > 1) return;
    if (before > 1) holdAt(event);
    ScrollView::onDrag(event);
}

}  // namespace game
