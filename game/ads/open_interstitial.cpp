#include "game/ads/open_interstitial.h"

#include "game/online/statistics.h"
#include "platform/base/log.h"

namespace game {

void OpenInterstitial::report(std::string_view step) {
    if (level == -1) return;
    Statistics::reportLevelStep(level, step);
    if (const std::string network = adapter; !network.empty())
        Statistics::reportLevelStep(level, platform::concat(step, "-", network));
}

}  // namespace game
