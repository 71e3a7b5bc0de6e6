// The window in which players change what they agreed to about advertisements.
#pragma once

#include "platform/ui/button.h"

namespace game {

class GdprWindow : public Component {
    COMPONENT(GdprWindow, Component)
  public:
    void onCreate() override;

    void close();
    void askConsentAgain();
    void askConsent();

  private:
    void offer(Button& button, bool offered);  // the window is lower without it

    Ref<Button> okButton_, resetConsentButton_, consentButton_;
};

}  // namespace game
