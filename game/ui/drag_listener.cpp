#include "game/ui/drag_listener.h"

namespace game {

DESCRIBE(DragListener) {}

}  // namespace game
