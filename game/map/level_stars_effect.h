// The stars of the level just passed: they appear over the marker and land on the level's button; from there
// a second one of these takes them to the top bar. Each hides itself when it is over: the map waits for that.
#pragma once

#include <vector>

#include "platform/motion/clip_player.h"

namespace game {

using namespace platform;

class UILevel;

class LevelStarsEffectControl : public Component {
    COMPONENT(LevelStarsEffectControl, Component)
  public:
    std::vector<Ref<Object>> stars;
    float flyTime = 0.55f;  // of one star
    float waitTime = 0.2f;  // until the next one leaves

    void PlayAni(int stars, UILevel& button);      // shown, then down to the button
    void FlyToTopBar(int stars, UILevel& button);  // from the button

  private:
    Sequence flyToButton(int count, Ref<UILevel> button);
    Sequence flyToTopBar(int count, Ref<UILevel> button);

    Ref<ClipPlayer> starShowAni_;
};

}  // namespace game
