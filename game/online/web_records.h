// The records in which the game tells its server what players do (WebLog posts them). Every member is a text;
// version, device and platform are added when a record is sent.
#pragma once

#include <string_view>

#include "engine/core/game_enum.h"
#include "engine/level/reports.h"
#include "platform/storage/json_forward.h"

namespace game::WebRecords {

using platform::Json;

// "Register" at the first start of all, "Login" at every start. `items` is what the player holds.
Json UserLoginData(engine::GameEnum::JSON_MESSAGE kind, int level, int guestid, bool isFbLogined,
                   std::string_view items);
Json UserEndData(const engine::UserEndData& end);

// The question for a rating: it was opened; answered (flag 2) or closed (flag 1); refused.
Json UserOpinionOpenData(int level);
Json UserOpinionData(int level, std::string_view choice, int star, int flag);
Json UserOpinionCancelData(int level, int star);

// Goods received and spent. A time, or the use of a good that is free for a while, is reported under a number
// of its own.
Json Output(engine::GameEnum::OutputType type, int level, int good, int num, int minutes);
Json Consume(engine::GameEnum::ConsumeType type, int level, int good, int num, bool limit);

// What a player can take part in, and how far one feature was used today.
Json UserActDataList(int level, std::string_view list);
Json UserActDataStep(int level, int act, int step, std::string_view list);

Json UserEventStepData(std::string_view eventname, int step);

}  // namespace game::WebRecords

// Steps on the way into the game and through a purchase.
namespace game::UserEventHandle {

enum class IAPEventStep {
    GameStart = 0,
    InitBegin = 1,
    InitEnd = 2,
    InitSuc = 3,
    InitFail = 4,
    BuyStart = 5,
    SDKPurchaseCallback = 6,
    CheckOrder = 7,
    CheckOrderSuc = 8,
    CheckOrderFail = 9,
    SendItemSuccess = 10,
    Consume = 11
};
// Only what concerns the connection with the store is reported.
void SendPaySDKEvent(IAPEventStep step);
// Whether pictures could come compressed as ASTC.
void SendASTCSupportEvent(bool support);

}  // namespace game::UserEventHandle
