// All windows of the game, opened one after the other as a player might meet them: to look at them, and to
// see whether their texts fit.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace tools {

// Those whose template's name has `part` in it, over the present scene. `look` is called with each one's name
// while it is open.
void openWindows(std::string_view part, const std::function<void(const std::string& name)>& look);

// Texts on the screen whose letters had to become much smaller than meant.
std::vector<std::string> crampedTexts();

// Texts of windows that lie over one another, off the screen or under its camera.
std::vector<std::string> misplacedTexts();

}  // namespace tools
