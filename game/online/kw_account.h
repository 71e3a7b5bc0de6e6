// The player as the game's server and its rankings know them.
#pragma once

#include <string>

#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

// How others see the player.
class Kw_PlayerInfo {
  public:
    engine::Stored<std::string> nickName{"PlayerInfoName", "Player"};
    engine::Stored<int> headIconID{"PlayerInfoHeadIcon", 43};
    engine::Stored<int> headFrameID{"PlayerInfoHeadFrame", 48};

    // An empty name and a number of -1 stay as they are.
    void Set(int icon, int frame, const std::string& name);
};

class Kw_Account : public engine::Singleton<Kw_Account> {
  public:
    engine::Stored<int> guestID{"GuestIDKey", -1};  // given by the server at the first connection
    std::string token;                              // of this run's connection; never stored
    Kw_PlayerInfo playerInfo;
};

}  // namespace game
