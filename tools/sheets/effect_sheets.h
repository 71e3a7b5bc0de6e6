// Pictures of effects, moment by moment, for whoever makes or changes them: each template of
// content/templates/keys/effects over a piece of the board, from its start to its end.
#pragma once

#include <filesystem>
#include <string_view>

namespace tools {

// Of those whose names contain `filter`. False when nothing can be drawn here.
bool takeEffectPictures(const std::filesystem::path& dataFolder, const std::filesystem::path& outputFolder,
                        std::string_view filter);

}  // namespace tools
