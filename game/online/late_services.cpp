#include "game/online/late_services.h"

#include "game/ads/ad_rotator.h"
#include "game/online/gift_codes.h"
#include "game/online/kw_account.h"
#include "game/online/kw_client.h"
#include "game/online/server_event_process.h"
#include "game/online/third_part_login.h"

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
