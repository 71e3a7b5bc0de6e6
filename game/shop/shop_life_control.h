// The windows that sell lives: the shop of the map (UI/Shop/ShopLife), and a short one over the start window
// of a level that was to be started without lives (keys/windows/shopLife2). Coins bring back all that are
// missing, a video brings one, and money five or two hours without limit. What needs videos or a store
// doesn't show without them.
#pragma once

#include "engine/core/event_system.h"
#include "platform/drawing/text.h"
#include "platform/ui/button.h"
#include "platform/ui/layouts.h"

namespace game {

using namespace platform;

class ShopLifeControl : public Component {
    COMPONENT(ShopLifeControl, Component)
  public:
    bool startsLevel = false;  // stands over the start window, and sells nothing for money

    static int price();  // of all lives that are missing

    void onCreate() override { events.registerFor(*this); }
    void onStart() override;
    void onUpdate() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void UpdateCost();
    void GoldBuyLifeClick();
    void MoneyBuy5LifeClick();
    void MoneyBuyHoursLifeClick();
    void LookAdvertisementBuyLifeClick();

  private:
    static const engine::EventTable<ShopLifeControl> events;

    bool canWatch() const;
    void leave();  // with new lives

    Ref<Button> GoldBuyBtn_, SeeVideoBtn_, MoneyBuyBtn_, MoneyBuyInfiniteBtn_;
    Ref<Layout> offers_;  // all of them, one below the other
    Ref<Text> recoveryCost_, moneyCost_, infiniteCost_, infiniteTime_;
    Ref<Text> lifeNumText_;
    Ref<Text> NextLifeTime_;
    int shownLives_ = -1;
    int shownSecond_ = -1;
    bool watching_ = false;
};

}  // namespace game
