#include "game/obstacles/falling/ele_gold.h"

namespace game {

DESCRIBE(EleGold) {}

}  // namespace game
