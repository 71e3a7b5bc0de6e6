#include "game/ads/open_interstitial.h"

#include "game/online/fire_base_warp.h"
#include "platform/base/log.h"

namespace game {

void OpenInterstitial::report(std::string_view step) {
    if (level == -1) return;
    FireBaseWarp::LevelOperation(level, step);
    if (const std::string network = adapter; !network.empty())
        FireBaseWarp::LevelOperation(level, platform::concat(step, "-", network));
}

}  // namespace game
