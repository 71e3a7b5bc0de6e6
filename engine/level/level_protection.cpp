#include "engine/level/level_protection.h"

#include "engine/board/jewel_pool.h"

namespace engine {

LevelProtection protectionAfter(int failures, const ColorRepeatRule& rule) {
    constexpr int complete = JewelPool::pointPerColor, most = 1000;
    LevelProtection now;
    int start = rule.startCount, first = -1;  // the failure that began the help
    for (int i = 0;; ++i) {
        if (first < 0 && now.sinceStart >= start) first = i, start -= rule.step;
        now.percent = first < 0 ? 0 : rule.decayValue * (i - first + 1);
        if (i >= std::min(failures, most)) return now;
        if (now.percent < complete) {
            ++now.sinceStart;
            continue;
        }
        now.sinceStart = 0, first = -1;
        ++now.round;
        start = std::max(start, 0);
    }
}

}  // namespace engine
