// The level editor's commands for scripts; the head of commands.cpp lists them.
#pragma once

#include <string_view>

namespace tools {

// Once the game has started. Throws what a designer should read.
void openEditor(std::string_view level);

}  // namespace tools
