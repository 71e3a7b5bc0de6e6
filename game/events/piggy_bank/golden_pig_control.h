// The piggy bank's window (UI/Events/goldenPig): what is in it, how far it is, and the button that opens it.
#pragma once

#include "engine/core/event_system.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/ui/slider.h"

namespace game {

using namespace platform;

class GoldenPigControl : public Component {
    COMPONENT(GoldenPigControl, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onStart() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void BuyClick();

  private:
    static const engine::EventTable<GoldenPigControl> events;
    Sequence CloseWinWitAni();  // it was bought, and breaks

    Ref<Text> curCoinText_, maxCoinText_, canBuyCoinText_, tipText_, PriceText_, BarText_;
    Ref<Slider> Bar_;
    Ref<Object> canBuyMark_;  // on the bar, from where on it can be opened
    Ref<ClipPlayer> WinAni_;
    Ref<Object> gray_;  // over the price of one that can't be opened yet
};

}  // namespace game
