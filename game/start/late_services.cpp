#include "game/start/late_services.h"

#include "game/account/third_part_login.h"
#include "game/ads/ad_rotator.h"
#include "game/events/gift_codes.h"
#include "game/events/server_event_process.h"
#include "game/online/kw_account.h"
#include "game/online/kw_client.h"

namespace game {

void beginLateServices() {
    AdRotator::create();
    ThirdPartLogin::Instance().giveFirstLoginReward();
    ThirdPartLogin::Instance().catchUp();
    if (Kw_Client::hasServer()) GiftCodes::askAgain();
    if (!Kw_Client::hasServer() || !Kw_Account::Instance().token.empty()) return;
    Kw_Client::Instance().LoginServer();
    ServerEventProcess::SendGameInfoToServer();
}

}  // namespace game
