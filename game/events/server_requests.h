// What the game asks of its server: rankings, the times of live events, gift codes. What the answers
// bring is in server_answers.cpp, and messages say that they are there.
#pragma once

#include <string>

#include "engine/core/game_enum.h"
#include "engine/core/message.h"

namespace game {

// In any case, with false when there is no new answer.
inline const engine::Message<bool> starRankingCame, crownRankingCame, crownGroupCame, kingCupCame;
inline const engine::Message<> turtleRaceCame;                           // the server has told how it stands
inline const engine::Message<int, const std::string&> giftCodeAnswered;  // the answer, and the goods as JSON

}  // namespace game

namespace game::ServerRequests {

// When the map opens. It also brings how the player's races stand.
void requestEvents();
// The player's results, once in a run: the server answers with his places.
void sendStarsAndLevel();
void sendStarCount();
void sendCrownCount(int count);

// False when the last answer still holds.
bool requestStarRanking();
bool requestCrownRanking();
bool requestCrownGroupRanking();
void askCrownGroupAward();

// The prize of this event comes because the player has just pressed "Claim". One that is late, as its answer
// was lost, comes by itself.
bool hasPressedClaim(engine::GameEnum::Feature event);

// The turtle race (game/events/turtle_race/). Where the player has asked for something himself, he is told
// when it didn't work.
void startTurtleRace();  // begins one
void askForTurtleRace();
void claimTurtleRaceAward();

// The King's Cup (game/events/king_cup/).
void askForKingCup();
void askForKingCupGroup();
void claimKingCupAward();

// A won level counts for both.
void sendWonLevel(int levelID, bool turtleRaceDisable, bool kingCupEnable);

// For GiftCodes.
void redeemGiftCode(const std::string& giftCode);

}  // namespace game::ServerRequests
