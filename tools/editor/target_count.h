// How much on a level's board counts for a target, so that a designer needn't count it. Nothing for what
// comes in during play alone, such as barrels from a spawner, or what others bring forth.
#pragma once

#include "engine/board/level_config.h"

namespace tools {

engine::GameEnum::TargetType kindOf(const engine::TargetConfig& target);
// Which target an item counts for; None when for none, or more than once.
engine::GameEnum::TargetType targetOf(const engine::ItemConfig& item);
int targetsOnBoard(const engine::LevelConfig& level, engine::GameEnum::TargetType target);

}  // namespace tools
