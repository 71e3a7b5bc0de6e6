// The settings and targets of a level as its source writes them: the counterpart of what level.cpp reads.
#pragma once

#include <string>

#include "engine/board/level_config.h"

namespace tools::levels {

struct SettingText {
    std::string_view word;
    std::string (*write)(
        const engine::N_LevelConfig& level);  // what follows the word; empty where none is needed
};

inline constexpr int settingCount = 7;
extern const SettingText settingTexts[settingCount];  // in the order in which they usually stand

// The lines below "spawner S".
std::vector<std::string> spawnerLines(const engine::SpawnConfig& spawn);

}  // namespace tools::levels
