// Takes a picture of each of many levels, two seconds after it was dealt:
// `./play --picture-levels 1-20 --pictures FOLDER`.
#pragma once

#include <filesystem>
#include <vector>

namespace tools {

// Their names are the level's number and its targets. Returns the program's exit status.
int takeLevelPictures(const std::vector<int>& levels, const std::filesystem::path& folder);

}  // namespace tools
