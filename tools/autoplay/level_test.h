// Has levels played many times and tells how they went: `./play --test-levels 1-20 --runs 100`.
#pragma once

#include <filesystem>
#include <set>
#include <string_view>
#include <vector>

#include "tools/autoplay/auto_test_robot.h"

namespace tools {

// "3", "1-20", "15-" or "1-5,9"; of ranges, the levels that are known. One without an end has all of the same
// kind: those of another kind are numbered far away. Empty when it is none of that.
std::vector<int> readLevels(std::string_view text, const std::set<int>& known);

struct LevelTest {
    std::vector<int> levels;
    int runs = 1;
    AutoTestType type = AutoTestType::difficulty;
    AutoPlayer player = AutoPlayer::ordinary;
    std::filesystem::path pictures;  // folder for what a run that wasn't won leaves; may be empty
    std::filesystem::path trace;     // file for the numbers of each game (level_games.h); may be empty

    // The program's exit status: 0 when each level was won at least once, and nothing went wrong.
    int start() const;
    // Repeats a single run, to the last piece, and tells its moves. Its trace has the number and the board of
    // each frame, with all that changed on the screen and in the ear.
    int playRun(int level, int run) const;
};

}  // namespace tools
