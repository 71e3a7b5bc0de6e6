// Asks after a level whether the player wants to watch a video for a good
// (keys/windows/showInterstitialAdTip). The window of the level's end goes on after
// "EVENT_INTERSTITIAL_VIDEO_CLOSE".
#pragma once

#include "game/ui/goods/goods_icon.h"

namespace game {

class AdOfferWindow : public Component {
    COMPONENT(AdOfferWindow, Component)
  public:
    void onStart() override;
    void watchVideo();
    void close();  // without it

  private:
    Ref<GoodsIcon> icon_;
};

}  // namespace game
