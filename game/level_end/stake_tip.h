// Tells what live events and missions take from a player who gives the level up. The windows in which one can
// do so hold it, switched off, and ask it first.
#pragma once

#include "platform/drawing/image.h"
#include "platform/drawing/text.h"

namespace game {

class StakeTip : public Component {
    COMPONENT(StakeTip, Component)
  public:
    // True once, when there is something to lose: the player reads it now, and decides again.
    bool holdsBack();

    struct Stake {
        std::string picture;
        std::string count;  // beside the picture
    };
    struct Message {
        std::vector<Stake> stakes;  // none: nothing to lose
        std::string text;
    };
    static Message message();

  private:
    Ref<Text> winStreakTipText_;
    std::vector<Ref<Image>> icons_;     // each with a text below it
    std::vector<Ref<Object>> instead_;  // what makes room for it
};

}  // namespace game
