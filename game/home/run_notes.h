// What screens and shops of one run tell one another.
#pragma once

#include <algorithm>

#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

class RunNotes : public engine::Singleton<RunNotes> {
  public:
    bool isRefreshingMapScene = false;  // the map's page is being made anew
    bool isFirstEnterMapScene = true;   // the map wasn't there yet in this run
    bool hasDeclinedLevel = false;      // its start window was closed: the map doesn't open it by itself

    // Purchases whose goods the player has, but hasn't been shown.
    int unseenPurchases() const { return purchasesToShow; }
    void setUnseenPurchases(int number) { purchasesToShow = std::max(number, 0); }
    void forgetUnseenPurchases() { setUnseenPurchases(0); }

  private:
    engine::Stored<int> purchasesToShow{"SD_GotCashProduct"};
};

}  // namespace game
