// What the game asks of its server: rankings, the times of live events, gift codes. The answers go to
// Kw_ServerGameData, and events say that they are there.
#pragma once

#include <string>

namespace game::ServerEventProcess {

// After the login, and when the map opens.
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

// "EVENT_EXCHANGE_GIFT_PACK_COMPLETE" brings a code and the goods as JSON.
void ExchangeGiftPack(const std::string& giftCode);

}  // namespace game::ServerEventProcess
