// The window in which players change what they agreed to about advertisements. "EVENT_RESET_GDPR_DLG_CLOSE"
// tells whoever opened it that it goes, unless the Back key closes it.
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
