/*
 * Starts the cloud services and, once they answer as available, logs a first event, sends the
 * cached ones and fetches values, with EVENT_CHECK_UPDATE pushed from the fetch's callback.
 */
#include "game/online/social_manager.h"

#include "engine/core/event_system.h"
#include "game/online/fire_base_warp.h"
#include "platform/base/log.h"
#include "platform/services/cloud.h"

namespace game {

using platform::Cloud;

void SocialManager::InitializeFirebaseAndStart(std::function<void(bool)> callback) {
    available_ = false;
    Cloud::shared().start([this, callback = std::move(callback)](bool available) {
        available_ = available;
        // Called before the check, so the caller hears of a failure too.
        callback(available);
        if (!available) return platform::logWarning("There are no cloud services");
        FireBaseWarp::FireBaseLevelLogEvent(FireBaseWarp::LEVEL_ACTION_OPERATION, 0, "FIRST");
        FireBaseWarp::SendCacheEvent();
        Cloud::shared().fetchValues([] { engine::EventSystem::Instance().PushEvent("EVENT_CHECK_UPDATE"); });
    });
}

}  // namespace game
