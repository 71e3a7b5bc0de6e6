// Kinds of elements that grow together into one picture over all their cells: clouds, lawns, sewage, tiles. A
// kind says so beside its own code, and tells when a cell of it comes or goes:
//
//   static const GrownArea clouds(itemType::HIGH_CLOUND, "highCloud");
#pragma once

#include <string_view>

#include "engine/board/item_config.h"

namespace game {

class GrownArea {
  public:
    // Its template is "board/areas/NAME", its pictures begin with the name.
    GrownArea(engine::GameEnum::itemType type, std::string_view name);

    // Draws it anew around the cell. All of it is drawn when the board has been dealt.
    static void Redraw(engine::GameEnum::itemType type, engine::KwVector2Int cell);
};

}  // namespace game
