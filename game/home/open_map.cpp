#include "game/home/open_map.h"

namespace game {

DESCRIBE(OpenMap) {
    using C = OpenMap;
    c.field("Person", &C::Person).field("TopsLife", &C::TopsLife).field("TopsGold", &C::TopsGold);
}

}  // namespace game
