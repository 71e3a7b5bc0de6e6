#include "game/obstacles/falling/crystal_stone.h"

namespace game {

DESCRIBE(CrystalStone) {}

}  // namespace game
