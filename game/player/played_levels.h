// For testers who play by hand: while "Write them down" is on in the panel "Levels alone", each level that
// ends, however it ends, adds a line to a table in the data folder.
#pragma once

#include <string_view>

#include "engine/core/stored_value.h"

namespace engine {
struct LevelEndReport;
}

namespace game::PlayedLevels {

constexpr std::string_view report = "levelLoopSelf.txt";
inline engine::Stored<int> writtenDown{"string_selfrunlevel"};

// Asked with what the running level reports of its end.
void note(const engine::LevelEndReport& end);

}  // namespace game::PlayedLevels
