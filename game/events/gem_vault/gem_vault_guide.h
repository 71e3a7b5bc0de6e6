// Shows a player who opens the gem vault for the first time how it goes: the two bricks over a gem, which he
// breaks himself, the gate, and the chests. What it speaks of stays bright and can be pressed.
#pragma once

#include <functional>
#include <vector>

#include "game/ui/spotlight.h"
#include "platform/drawing/text.h"

namespace game {

class GemVaultGuide : public Component {
    COMPONENT(GemVaultGuide, Component)
  public:
    // One step for each of `parts`; then `openHelp`.
    void showGuide(std::vector<Object*> parts, std::function<void()> openHelp);
    bool isShown() const { return object().active(); }
    void nextStage();
    void pause();  // until the next step the player only watches

  private:
    void goOn() { nextStage(); }

    int step_ = 0;
    std::vector<Ref<Object>> parts_;
    std::function<void()> openHelp_;
    Spotlight spotlight_;
    Ref<Dimmer> dark_;
    Ref<Object> message_, hand_, nextButton_;
    Ref<Text> dialog_;
};

}  // namespace game
