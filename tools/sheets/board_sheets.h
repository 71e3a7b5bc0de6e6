// Pictures of the board's ground in windows of several shapes: whether it fits between the bars, and how its
// border, holes and lines look.
#pragma once

#include <filesystem>

namespace tools {

// False when nothing can be drawn here.
bool takeBoardPictures(const std::filesystem::path& dataFolder, const std::filesystem::path& outputFolder);

}  // namespace tools
