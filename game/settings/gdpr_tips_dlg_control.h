// The window in which players change what they agreed to about advertisements.
#pragma once

#include "platform/ui/button.h"

namespace game {

using namespace platform;

class GDPRTipsDlgControl : public Component {
    COMPONENT(GDPRTipsDlgControl, Component)
  public:
    void onCreate() override;

    void OnOKButtonClick();
    void OnResetGDPRButtonClick();
    void OnCmpButtonClick();

  private:
    void offer(Button& button, bool offered);  // the window is lower without it

    Ref<Button> OKButton_, ResetGDPRButton_, CmpButton_;
};

}  // namespace game
