// The text tables that lie beside the level files.
#pragma once

#include <span>
#include <string>
#include <string_view>

namespace game {

// Empty when it can't be read; the log names it.
std::string readLevelText(std::string_view folder, std::string_view file);

// False unless every field is a whole number, with or without spaces around it.
bool readNumbers(std::span<const std::string_view> fields, std::span<int> numbers);

}  // namespace game
