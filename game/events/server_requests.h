// What the game asks of its server: rankings, the times of live events, gift codes. What the answers
// bring is in server_answers.cpp, and events say that they are there.
#pragma once

#include <string>

#include "engine/core/game_enum.h"

namespace game::ServerRequests {

// When the map opens. It also brings how the player's races stand.
void requestEvents();
// The player's results, once in a run: the server answers with his places.
void sendStarsAndLevel();
void sendStarCount();
void sendCrownCount(int count);

// "EVENT_GET_STARRANKING_COMPLETE" and the like follow in any case. False when the last answer still holds.
bool requestStarRanking();
bool requestCrownRanking();
bool requestCrownGroupRanking();
void askCrownGroupAward();

// The prize of this event comes because the player has just pressed "Claim". One that is late, as its answer
// was lost, comes by itself.
bool hasPressedClaim(engine::GameEnum::Feature event);

// The turtle race (game/events/turtle_race/). "EVENT_CLEASETURTLE_ITEM" follows when the server has told how
// it stands. Where the player has asked for something himself, he is told when it didn't work.
void startTurtleRace();  // begins one
void askForTurtleRace();
void claimTurtleRaceAward();

// The King's Cup (game/events/king_cup/). "EVENT_GET_KINGCUPRANKING_COMPLETE" follows the second in any case.
void askForKingCup();
void askForKingCupGroup();
void claimKingCupAward();

// A won level counts for both.
void sendWonLevel(int levelID, bool turtleRaceDisable, bool kingCupEnable);

// For GiftCodes. "EVENT_EXCHANGE_GIFT_PACK_COMPLETE" brings the answer's code and the goods as JSON.
void redeemGiftCode(const std::string& giftCode);

}  // namespace game::ServerRequests
