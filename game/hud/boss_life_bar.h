// How much is left of the level's boss, in the top bar; it goes with the last one.
#pragma once

#include <optional>

#include "platform/drawing/text.h"
#include "platform/ui/slider.h"

namespace game {

using namespace platform;

class BossLifeBar : public Component {
    COMPONENT(BossLifeBar, Component)
  public:
    struct Life {
        int current = 0, most = 0;
    };
    // Of the first boss that lives. Filled at start-up by the code of the bosses.
    static inline std::optional<Life> (*ofLevel)() = nullptr;

    void show();  // as long as there is a boss
    void showLife(Life life);

  private:
    Ref<Slider> slider_;
    Ref<Text> num_;
};

}  // namespace game
