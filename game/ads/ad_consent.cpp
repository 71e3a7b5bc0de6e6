#include "game/ads/ad_consent.h"

#include "platform/base/log.h"

namespace game {

void CMPHandle::ShowCmpLayer() const {
    if (isInitialized && ShowFirstLayer)
        ShowFirstLayer();
    else
        platform::logInfo("CMPHandle ShowCmpLayer not Instantiated or not Initialized");
}

}  // namespace game
