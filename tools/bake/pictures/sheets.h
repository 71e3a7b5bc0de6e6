// Contact sheets: all pictures with their names, to be looked at after each change.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "bitmap.h"

namespace bake {

// One file for each folder of pictures: every picture in full size, at 48 pixels, and so in grey.
void writeSheets(const std::vector<Picture>& pictures, const std::string& background,
                 const std::filesystem::path& folder);

}  // namespace bake
