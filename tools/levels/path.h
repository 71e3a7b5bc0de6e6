// Ways across a board, as level sources write them: their ends and corners, "0,0 5,0 5,2".
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/cell.h"

namespace tools::levels {

// All cells of the way, on a board of that size.
std::vector<engine::Cell> readPath(std::string_view text, engine::Cell size);
// Throws a Fault when the cells don't follow on each other.
std::string pathText(std::span<const engine::Cell> path);

}  // namespace tools::levels
