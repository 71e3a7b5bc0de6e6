// How much a level still asks for: what its targets lack, and the hits that its obstacles take. The engine
// samples the sum (engine/level/level_progress.h), and dynamic difficulty goes by it. A family whose
// elements take work says how much, in a static object beside its own code.
#pragma once

#include <initializer_list>

#include "engine/board/element.h"

namespace engine {
class Board;
}

namespace game {

class RemainingWork {
  public:
    using Amount = int (*)(const engine::Element& element);
    // What lies in several cells counts once.
    RemainingWork(std::initializer_list<engine::GameEnum::ItemType> types, Amount amount);
    // What doesn't stand in a cell, or not yet.
    using OfLevel = int (*)(const engine::Board& board);
    RemainingWork(engine::GameEnum::ItemType type, OfLevel amount);

    static void connect();  // with LevelProgress
};

}  // namespace game
