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
Json login(engine::GameEnum::ReportKind kind, int level, int guestid, bool isFbLoggedIn,
           std::string_view items);
Json levelEnd(const engine::LevelEndReport& end);

// The question for a rating: it was opened; answered (flag 2) or closed (flag 1); refused.
Json ratingOpened(int level);
Json rating(int level, std::string_view choice, int star, int flag);
Json ratingCancelled(int level, int star);

// Goods received and spent. A time, or the use of a good that is free for a while, is reported under a number
// of its own.
Json gainRecord(engine::GameEnum::GoodsSource type, int level, int good, int num, int minutes);
Json consumeRecord(engine::GameEnum::SpendingReason type, int level, int good, int num, bool limit);

// What a player can take part in, and how far one feature was used today.
Json openFeatures(int level, std::string_view list);
Json featureStep(int level, int act, int step, std::string_view list);

Json eventStep(std::string_view eventName, int step);

}  // namespace game::WebRecords

// Steps on the way into the game and through a purchase.
namespace game::StoreSteps {

enum class StoreStep {
    gameStart = 0,
    storeAsked = 1,
    storeReplied = 2,
    storeReady = 3,
    storeFailed = 4,
    buyStart = 5,
    storeAnswered = 6,
    orderChecked = 7,
    orderAccepted = 8,
    orderRefused = 9,
    goodsGiven = 10,
    consume = 11
};
// Only what concerns the connection with the store is reported.
void reportStoreStep(StoreStep step);
// Whether pictures could come compressed as ASTC.
void reportAstcSupport(bool support);

}  // namespace game::StoreSteps
