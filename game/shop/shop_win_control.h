// The coin shop (UI/Shop/ShopWin): a list of cards with coins and packs for money, and some coins for a
// video. At first it shows a part of them and a button for more. CoinShop opens it.
#pragma once

#include <optional>

#include "engine/core/event_system.h"
#include "engine/level/pause_hold.h"
#include "game/shop/shop_item_control.h"

namespace game {

class ShopWinControl : public Component {
    COMPONENT(ShopWinControl, Component)
  public:
    float ShowAppearWaitTime = 0.05f;  // between two cards that appear
    int showNumber = 1;                // packs at first; of the coins all but the last two

    void onCreate() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void ShowAllGift();  // from now on
    void CloseWin();

  private:
    static const engine::EventTable<ShopWinControl> events;

    void makeCards();
    void refresh();
    Sequence ShowAni();
    void play(std::string_view clip);

    bool ShopItemMoreShow_ = true;  // not all yet
    bool closing_ = false;
    std::optional<engine::PauseHold> pause_;  // of the running level
    Template packCard_, coinCard_, offerCard_;
    Ref<Object> packs_, coins_, offers_;  // where their cards go
    Ref<ShopItemControl> RemoveAdItem_;
    Ref<Object> removeAdTip_, ShopItemMore_, coinAd_;
    std::vector<Ref<ShopItemControl>> ShopItemGiftList_, ShopItemList_, offerList_;
};

}  // namespace game
