#include "game/element_rules/element_host.h"

namespace game {

DESCRIBE(ElementHost) {}

}  // namespace game
