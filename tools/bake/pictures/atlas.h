// Lays pictures out on pages and writes the pages with their table, atlas.json, which the program reads.
#pragma once

#include <filesystem>
#include <vector>

#include "bitmap.h"

namespace bake {

// Pictures whose sources name the same page share as few pages as possible. Throws BadSource and
// std::runtime_error.
void writeAtlas(std::vector<Picture>& pictures, const std::filesystem::path& folder);

}  // namespace bake
