// The windows that sell lives for coins: the shop of the map (UI/Shop/ShopLife), and a short one that appears
// where a level was to be started without lives and leads back to its start window (UI/Shop/ShopLife2).
#pragma once

#include "platform/drawing/text.h"
#include "platform/ui/button.h"

namespace game {

using namespace platform;

class ShopLifeControl : public Component {
    COMPONENT(ShopLifeControl, Component)
  public:
    bool startsLevel = false;  // the level's start window follows the purchase

    static int price();  // of all lives that are missing

    void onStart() override { UpdateCost(); }
    void onUpdate() override;
    void UpdateCost();
    void GoldBuyLifeClick();

  private:
    Ref<Button> GoldBuyBtn_;
    Ref<Text> recoveryCost_;
    Ref<Text> lifeNumText_;
    Ref<Text> NextLifeTime_;
    int shownLives_ = -1;
    int shownSecond_ = -1;
};

}  // namespace game
