#include "game/config/level_pool.h"

#include <algorithm>
#include <array>

#include "platform/base/text.h"

namespace game {

using engine::GameEnum::LevelDifficulty;
using platform::parseInt;

std::vector<int> levelIdsOf(std::string_view pool) {
    constexpr int64_t highest = 65535;  // so that a range is never long
    std::vector<int> ids;
    for (const std::string_view word : platform::split(pool, ',')) {
        const auto ends = platform::split(word, '-');
        const auto first = parseInt(ends.front()), last = parseInt(ends.back());
        if (ends.size() > 2 || !first || !last || *first < 1) continue;
        for (int64_t id = *first; id <= std::min(*last, highest); ++id)
            if (std::ranges::find(ids, int(id)) == ids.end()) ids.push_back(int(id));
    }
    return ids;
}

LevelDifficulty DifficultyWeights::drawDifficulty(platform::Random& random) const {
    const int drawn = random.pick(std::array{easyProb, normalProb, hardProb});
    return drawn < 0 ? LevelDifficulty::hard : LevelDifficulty(drawn);
}

}  // namespace game
