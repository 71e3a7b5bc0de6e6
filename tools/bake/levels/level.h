// Makes the game's form of a level from its source.
#pragma once

#include <memory>

#include "engine/board/level_config.h"
#include "tools/bake/levels/source.h"
#include "tools/bake/levels/symbols.h"

namespace tools::levels {

// None when something was wrong. `common` are the symbols that every level has.
std::shared_ptr<engine::N_LevelConfig> makeLevel(int id, const std::vector<Statement>& source,
                                                 const Symbols& common, Faults& faults);

}  // namespace tools::levels
