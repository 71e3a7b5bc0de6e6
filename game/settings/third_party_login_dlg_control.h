// The windows around the player's account in the cloud: logging in and out (keys/windows/thirdPartyLoginDlg),
// and what became of it (thirdPartyLoginResultDlg). They open on the map, where progress can be replaced.
#pragma once

#include "engine/core/event_system.h"
#include "game/ui/dlg_base.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"

namespace game {

class ThirdPartyLoginDlgControl : public Component {
    COMPONENT(ThirdPartyLoginDlgControl, Component)
  public:
    void onCreate() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void OnClickFacebookLogin();  // or asks whether to log out

  private:
    static const engine::EventTable<ThirdPartyLoginDlgControl> events;

    void refresh();
    void showResult(int result);

    Ref<Object> award_;  // for the first login
    Ref<Text> tipText_, buttonText_;
};

class ThirdPartyLoginResultDlgControl : public DlgBase {
    COMPONENT(ThirdPartyLoginResultDlgControl, DlgBase)
  public:
    enum DlgType { facebookLoginSuc = 0, facebookLoginFail = 1, facebookLogout = 2 };
    void show(DlgType type);

  private:
    Ref<Image> mark_;
    Ref<Text> message_;
};

}  // namespace game
