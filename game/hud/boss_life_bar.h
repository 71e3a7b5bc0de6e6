// How much is left of one of the level's bosses, in the top bar. While that changes, the bar and this boss
// light up together. It goes with the last one.
#pragma once

#include "platform/drawing/text.h"
#include "platform/motion/tween.h"
#include "platform/ui/slider.h"

namespace game {

class BossLifeBar : public Component {
    COMPONENT(BossLifeBar, Component)
  public:
    struct Life {
        int before = 0, current = 0, most = 0;
    };
    // Shows the life of the first boss that is left; false without any. Filled at start-up by the code of the
    // bosses.
    static inline bool (*showFirst)() = nullptr;

    void show();  // as long as there is a boss
    void showLife(Life life);

  private:
    Ref<Slider> slider_;
    Ref<Text> num_;
    TweenHandle falling_;
};

}  // namespace game
