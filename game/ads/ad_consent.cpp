#include "game/ads/ad_consent.h"

#include "platform/base/log.h"

namespace game {

void ConsentForms::showForm() const {
    if (isInitialized && showConsent)
        showConsent();
    else
        platform::logInfo("CMPHandle ShowCmpLayer not Instantiated or not Initialized");
}

}  // namespace game
