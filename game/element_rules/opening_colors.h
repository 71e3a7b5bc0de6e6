// Obstacles on which only some colours act: jars, flowers, tanks, guns. A family says which ones count now,
// in a static object beside its own code:
//
//   static const OpeningColors jars(ItemType::colorJars, [](const Element& jar) { return ...; });
//
// New pieces never lose a colour for good that an obstacle still needs, and the automatic player aims with
// it. Missiles fetch pieces for those that collect them.
#pragma once

#include <limits>
#include <vector>

#include "engine/board/element.h"
#include "engine/core/piece_color.h"

namespace engine {
class Board;
}

namespace game {

class OpeningColors {
  public:
    using Colors = std::vector<engine::PieceColor>;
    using Of = Colors (*)(const engine::Element& element);
    enum class Way {
        beside,    // matches next to it count
        changing,  // it takes its colour from those that the level has, and keeps none
        collects   // pieces from anywhere fly to it
    };
    using Lacks = int (*)(const engine::Element& element);  // so many more pieces fly to it
    OpeningColors(engine::GameEnum::ItemType type, Of of, Way way = Way::beside, Lacks lacks = nullptr);

    static Colors of(const engine::Element& element, engine::GameEnum::ItemType type);  // none: any colour
    static int lacks(const engine::Element& element, engine::GameEnum::ItemType type);  // so many pieces
    static Colors neededIn(const engine::Board& board);
    // For those that lack so many pieces at most.
    static Colors collectedIn(const engine::Board& board, int most = std::numeric_limits<int>::max());
};

}  // namespace game
