#include "game/obstacles/falling/ele_crystal_stone.h"

namespace game {

DESCRIBE(EleCrystalStone) {}

}  // namespace game
