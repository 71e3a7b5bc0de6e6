// Tells a window of drags and releases on one of its elements, where a component of its own would be too
// much.
#pragma once

#include <functional>

#include "platform/ui/pointer.h"

namespace game {

using namespace platform;

class UIEventHandler : public PointerTarget {
    COMPONENT(UIEventHandler, PointerTarget)
  public:
    std::function<void()> handlerOnDrag;                    // with each movement
    std::function<void(Object* under)> handlerOnPointerUp;  // with what lies under the pointer then

    bool onPress(const PointerEvent&) override { return true; }
    void onRelease(const PointerEvent& event) override {
        if (handlerOnPointerUp) handlerOnPointerUp(event.under());
    }
    bool onDragBegin(const PointerEvent&) override { return true; }
    void onDrag(const PointerEvent&) override {
        if (handlerOnDrag) handlerOnDrag();
    }
};

}  // namespace game
