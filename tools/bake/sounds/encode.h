// Writes samples as an Ogg Vorbis file.
#pragma once

#include <filesystem>

#include "tools/bake/sounds/synth.h"

namespace tools::sounds {

// Throws std::runtime_error when the file can't be written.
void writeOgg(const Samples& samples, const std::filesystem::path& path);

}  // namespace tools::sounds
