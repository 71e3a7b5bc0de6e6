#include "platform/ui/user_define_click.h"

namespace platform {

DESCRIBE(UserDefineClick) { c.field("id", &UserDefineClick::id); }

void UserDefineClick::onClick(const PointerEvent& event) {
    switch (event.button) {
        case MouseButton::left:
            return leftClick.call(event);
        case MouseButton::middle:
            return middleClick.call(event);
        case MouseButton::right:
            return rightClick.call(event);
    }
}

}  // namespace platform
