// Reads every template and scene of the built content and runs the checks that subsystems have added
// (platform/scene/content_check.h). The build ends with it.
#pragma once

#include <filesystem>

namespace tools {

// How many faults there are; each has been logged with file, line and reason.
int checkContent(const std::filesystem::path& dataFolder);

}  // namespace tools
