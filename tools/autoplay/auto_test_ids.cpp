#include "tools/autoplay/auto_test_ids.h"

#include <algorithm>

#include "game/events/crown_levels/crown_level_table.h"
#include "platform/base/text.h"

namespace tools {

namespace {

std::vector<int> repeated(const std::vector<int>& ids, int times) {
    std::vector<int> all;
    for (int i = 0; i < times; ++i) all.insert(all.end(), ids.begin(), ids.end());
    return all;
}

}  // namespace

std::vector<int> levelsToTest(int start, int end, std::span<const int> levelIdList, bool levelIdLimit,
                              int loopTimes) {
    std::vector<int> ids;
    if (start != -1 && end != -1) {
        for (int id = start; id <= end; ++id)
            if (!levelIdLimit || std::ranges::find(levelIdList, id) != levelIdList.end()) ids.push_back(id);
    } else {
        const auto first = start == -1 ? levelIdList.begin() : std::ranges::find(levelIdList, start);
        const auto last = end == -1 ? levelIdList.end() : std::ranges::find(levelIdList, end);
        ids.assign(first, last);
    }
    return repeated(ids, loopTimes);
}

std::vector<int> levelsToTest(int start, int end, std::span<const std::vector<int>> loopLevels,
                              int loopTimes) {
    std::vector<int> ids;
    if (start < 1 || loopLevels.empty()) return ids;
    for (int number = start; number <= end; ++number) {
        const auto& pool = loopLevels[std::min(size_t(number), loopLevels.size()) - 1];
        ids.insert(ids.end(), pool.begin(), pool.end());
    }
    return repeated(ids, loopTimes);
}

std::vector<int> crownLevelsToTest(std::string_view pools) {
    const game::CrownLevelTable& table = game::CrownLevelTable::instance();
    std::vector<std::vector<int>> levels;
    for (int pool = 0; pool < table.poolCount(false); ++pool)
        levels.push_back(table.find(false, pool)->levelIds);
    const size_t dash = pools.find('-');
    const auto first = platform::parseInt(pools.substr(0, dash));
    const auto last = dash == pools.npos ? first : platform::parseInt(pools.substr(dash + 1));
    if (!first || !last || *first < 1 || *last > std::ssize(levels)) return {};
    std::vector<int> ids = levelsToTest(int(*first), int(*last), levels, 1);
    std::ranges::sort(ids);
    ids.erase(std::ranges::unique(ids).begin(), ids.end());
    return ids;
}

}  // namespace tools
