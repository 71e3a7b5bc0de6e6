// Asks after a level whether the player wants to watch a video for a good
// (keys/windows/showInterstitialAdTip). The window of the level's end goes on after
// "EVENT_INTERSTITIAL_VIDEO_CLOSE".
#pragma once

#include "game/ui/goods/item_icon_control.h"

namespace game {

class ShowAdsControl : public Component {
    COMPONENT(ShowAdsControl, Component)
  public:
    void onStart() override;
    void WatchAd();
    void Close();  // without it

  private:
    Ref<ItemIconControl> itemIconCtrl_;
};

}  // namespace game
