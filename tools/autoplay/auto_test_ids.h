// Which levels an automatic test plays: those between a first and a last one, -1 for an end that was left
// open, and how many times all of them are played. What people write is read by readLevels (level_test.h).
#pragma once

#include <span>
#include <string_view>
#include <vector>

namespace tools {

// With both ends the levels between them, with `levelIdLimit` only those of the list. With one end the part
// of the list from that level on, or up to it and without it; with none the whole list.
std::vector<int> levelsToTest(int start, int end, std::span<const int> levelIdList, bool levelIdLimit,
                              int loopTimes);

// The levels of the pools `start` to `end`, counted from 1; the last pool stands for all after it.
std::vector<int> levelsToTest(int start, int end, std::span<const std::vector<int>> loopLevels,
                              int loopTimes);

// Those of the crown levels' pools, "3" or "1-5", each level once; empty when it is none of that.
std::vector<int> crownLevelsToTest(std::string_view pools);

}  // namespace tools
