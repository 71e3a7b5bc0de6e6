// What the player has of the season, a live event with a pass to buy. There are no seasons yet: here is what
// others ask of it.
#pragma once

#include "engine/core/stored_value.h"

namespace game {

class SeasonData {
  public:
    engine::Stored<int> isVip{"seasondata_isvip"};  // 1: the pass of this season was bought
};

}  // namespace game
