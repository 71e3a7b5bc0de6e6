#include "game/online/cloud_services.h"

#include "game/online/statistics.h"
#include "platform/base/log.h"
#include "platform/services/cloud.h"

namespace game {

using platform::Cloud;

void CloudServices::startCloudServices(std::function<void(bool)> callback) {
    available_ = false;
    Cloud::shared().start([this, callback = std::move(callback)](bool available) {
        available_ = available;
        callback(available);
        if (!available) return platform::logWarning("There are no cloud services");
        Statistics::repeatConsent();
        Statistics::reportEarlyLevelEvent(Statistics::levelActionOperation, 0, "FIRST");
        Statistics::sendWaitingEvents();
        Cloud::shared().fetchValues([] { newsArrived.sendLater(); });
    });
}

}  // namespace game
