// Tells a window of drags and releases on one of its elements, where a component of its own would be too
// much.
#pragma once

#include <functional>

#include "platform/ui/pointer.h"

namespace game {

class DragListener : public PointerTarget {
    COMPONENT(DragListener, PointerTarget)
  public:
    std::function<void()> onDragged;                // with each movement
    std::function<void(Object* under)> onReleased;  // with what lies under the pointer then

    bool onPress(const PointerEvent&) override { return true; }
    void onRelease(const PointerEvent& event) override {
        if (onReleased) onReleased(event.under());
    }
    bool onDragBegin(const PointerEvent&) override { return true; }
    void onDrag(const PointerEvent&) override {
        if (onDragged) onDragged();
    }
};

}  // namespace game
