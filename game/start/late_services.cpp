#include "game/start/late_services.h"

#include "game/account/cloud_account.h"
#include "game/ads/ad_rotator.h"
#include "game/events/gift_codes.h"
#include "game/events/server_requests.h"
#include "game/online/player_account.h"
#include "game/online/server_client.h"

namespace game {

void beginLateServices() {
    AdRotator::create();
    CloudAccount::instance().giveFirstLoginReward();
    CloudAccount::instance().catchUp();
    if (ServerClient::hasServer()) GiftCodes::askAgain();
    if (!ServerClient::hasServer() || !PlayerAccount::instance().token.empty()) return;
    ServerClient::instance().connect();
    ServerRequests::sendStarsAndLevel();
}

}  // namespace game
