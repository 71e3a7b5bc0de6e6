#include "game/ui/opened_for.h"

namespace game {

DESCRIBE(OpenedFor) {}

}  // namespace game
