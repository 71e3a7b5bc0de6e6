#include "game/ui/my_scroll_rect.h"

#include "platform/input/input.h"

namespace game {

DESCRIBE(MyScrollRect) {}

bool MyScrollRect::onDragBegin(const PointerEvent& event) {
    return Input::shared().touchCount() <= 1 && ScrollView::onDragBegin(event);
}

void MyScrollRect::onDrag(const PointerEvent& event) {
    const int before = std::exchange(touchNum_, Input::shared().touchCount());
    if (touchNum_ > 1) return;
    if (before > 1) holdAt(event);
    ScrollView::onDrag(event);
}

}  // namespace game
