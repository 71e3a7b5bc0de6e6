// Which levels an automatic test plays, from what a developer enters in a panel: a first and a last level, -1
// for a field left empty, and how many times all of them are played. The command line has readLevels().
#pragma once

#include <span>
#include <vector>

namespace tools {

// With both ends the levels between them, with `levelIdLimit` only those of the list. With one end the part
// of the list from that level on, or up to it and without it; with none the whole list.
std::vector<int> levelsToTest(int start, int end, std::span<const int> levelIdList, bool levelIdLimit,
                              int loopTimes);

// The levels of the pools `start` to `end`, counted from 1; the last pool stands for all after it.
std::vector<int> levelsToTest(int start, int end, std::span<const std::vector<int>> loopLevels,
                              int loopTimes);

}  // namespace tools
