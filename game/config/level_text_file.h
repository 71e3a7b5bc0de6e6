// The text tables that lie beside the level files: in the application's folder for the game, in the work
// folder for the level editor.
#pragma once

#include <span>
#include <string>
#include <string_view>

namespace game {

// Empty when it can't be read; the log names it.
std::string readLevelText(std::string_view folder, std::string_view file, bool isEditor);
// In the editor's work folder.
void writeLevelText(std::string_view file, std::string_view text);

// False unless every field is a whole number, with or without spaces around it.
bool readNumbers(std::span<const std::string_view> fields, std::span<int> numbers);

}  // namespace game
