#include "game/obstacles/falling/falling_coins.h"

namespace game {

DESCRIBE(FallingCoins) {}

}  // namespace game
