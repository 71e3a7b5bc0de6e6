#include "game/home/open_map.h"

namespace game {

DESCRIBE(OpenMap) {
    using C = OpenMap;
    c.field("playerMarker", &C::playerMarker).field("lifeIcon", &C::lifeIcon).field("coinIcon", &C::coinIcon);
}

}  // namespace game
