// The stars of the level just passed: they appear over the marker and land on the level's button; from there
// a second one of these takes them to the top bar. Each hides itself when it is over: the map waits for that.
#pragma once

#include <vector>

#include "platform/motion/clip_player.h"

namespace game {

class LevelButton;

class LevelStarsEffect : public Component {
    COMPONENT(LevelStarsEffect, Component)
  public:
    std::vector<Ref<Object>> stars;
    float flyTime = 0.55f;  // of one star
    float waitTime = 0.2f;  // until the next one leaves

    void flyTo(int stars, LevelButton& button);        // shown, then down to the button
    void flyToTopBar(int stars, LevelButton& button);  // from the button

  private:
    Sequence flyToButton(int count, Ref<LevelButton> button);
    Sequence flyOneByOne(int count, Ref<LevelButton> button);

    Ref<ClipPlayer> starShowClip_;
};

}  // namespace game
