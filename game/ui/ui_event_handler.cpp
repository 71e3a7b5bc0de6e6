#include "game/ui/ui_event_handler.h"

namespace game {

DESCRIBE(UIEventHandler) {}

}  // namespace game
