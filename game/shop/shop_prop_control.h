// The window that sells one booster in three amounts, for coins (UI/Shop/ShopProp). It opens wherever the
// player taps a booster that has run out: in a level, which stands still meanwhile, and before one.
#pragma once

#include <array>
#include <optional>

#include "engine/level/pause_hold.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"

namespace game {

using namespace platform;

class ShopPropControl : public Component {
    COMPONENT(ShopPropControl, Component)
  public:
    static constexpr size_t offerCount = 3;
    struct Offer {
        int number = 0;
        int price = 0;  // coins
    };
    // What the coin shop's table has for a booster, from one to many.
    static std::array<Offer, offerCount> offersOf(engine::GameEnum::propsType booster);

    // Of what may be bought right now; one window at a time.
    static void Open(engine::GameEnum::propsType booster);

    void BuyOne() { BuyCheck(offers_[0]); }
    void BuyThree() { BuyCheck(offers_[1]); }
    void BuyNine() { BuyCheck(offers_[2]); }

  private:
    void UpdateItemIcon(engine::GameEnum::propsType booster);
    void BuyCheck(const Offer& offer);

    engine::GameEnum::propsType itemId_{};
    std::array<Offer, offerCount> offers_;
    std::optional<engine::PauseHold> pause_;  // of the running level
    Ref<Text> ItemName_, ItemInfoText_;
    std::vector<Ref<Image>> ItemIcons_;  // all that show the booster
    std::vector<Ref<Text>> BuyNumText_, NeedMoneyText_;
};

}  // namespace game
