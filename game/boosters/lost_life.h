// A heart with the player's lives that loses one of them. The window before a level shows it when the level
// was just lost.
#pragma once

#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"

namespace game {

class LostLife : public Component {
    COMPONENT(LostLife, Component)
  public:
    void onEnable() override { start(lose()); }

  private:
    Sequence lose();

    Ref<Text> count_;
    Ref<ClipPlayer> clips_;
};

}  // namespace game
