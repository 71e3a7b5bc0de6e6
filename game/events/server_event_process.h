// What the game asks of its server: rankings, the times of live events, gift codes. What the answers
// bring is in server_answers.cpp, and events say that they are there.
#pragma once

#include <string>

namespace game::ServerEventProcess {

// When the map opens. It also brings how the player's races stand.
void RequestServerActivityData();
// The player's results, once in a run: the server answers with his places.
void SendGameInfoToServer();
void SendStarCountToServer();
void SendCrownCountToServer(int count);

// "EVENT_GET_STARRANKING_COMPLETE" and the like follow in any case. False when the last answer still holds.
bool SendRequestStarRanking();
bool SendRequestCrownRanking();
bool SendRequestCrownGroupRanking();
void C2S_GetCrownGroupAward();

// The turtle race (game/events/turtle_race/). "EVENT_CLEASETURTLE_ITEM" follows when the server has told how
// it stands. Where the player has asked for something himself, he is told when it didn't work.
void SendTurtleContestRanking();  // begins one
void GetTurtleContestRanking();
void SendClaimTurtleContestRewardsProgress();

// The King's Cup (game/events/king_cup/). "EVENT_GET_KINGCUPRANKING_COMPLETE" follows the second in any case.
void GetKingCupActivityInfo();
void GetKingCupGroupInfo();
void GetKingCupAward();

// A won level counts for both.
void SendTurtleContestProgress(int levelID, bool turtleRaceDisable, bool kingCupEnable);

// For GiftCodes. "EVENT_EXCHANGE_GIFT_PACK_COMPLETE" brings the answer's code and the goods as JSON.
void ExchangeGiftPack(const std::string& giftCode);

}  // namespace game::ServerEventProcess
