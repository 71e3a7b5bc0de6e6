// Shows a player who opens the gem vault for the first time how it goes: the two bricks over a gem, which he
// breaks himself, the gate, and the chests. What it speaks of stays bright and can be pressed.
#pragma once

#include <functional>
#include <vector>

#include "game/ui/spotlight.h"
#include "platform/drawing/text.h"

namespace game {

class GemVaultGuideCtrl : public Component {
    COMPONENT(GemVaultGuideCtrl, Component)
  public:
    // One step for each of `parts`; then `OpenHelpDlg`.
    void ShowGuide(std::vector<Object*> parts, std::function<void()> OpenHelpDlg);
    bool isShown() const { return object().active(); }
    void NextStage();
    void Pause();  // until the next step the player only watches

  private:
    void OnNextButtonClick() { NextStage(); }

    int _stage = 0;
    std::vector<Ref<Object>> parts_;
    std::function<void()> openHelpDlg_;
    Spotlight spotlight_;
    Ref<Dimmer> dark_;
    Ref<Object> message_, hand_, nextButton_;
    Ref<Text> dialog_;
};

}  // namespace game
