#include "game/settings/gdpr_tips_dlg_control.h"

#include "game/ads/ad_consent.h"
#include "game/ui/popup.h"
#include "platform/ui/layouts.h"

namespace game {

DESCRIBE(GDPRTipsDlgControl) {
    c.field("OKButton", &GDPRTipsDlgControl::OKButton_);
    c.field("ResetGDPRButton", &GDPRTipsDlgControl::ResetGDPRButton_);
    c.field("CmpButton", &GDPRTipsDlgControl::CmpButton_);
    c.operation("OnOKButtonClick", &GDPRTipsDlgControl::OnOKButtonClick);
}

void GDPRTipsDlgControl::onCreate() {
    OKButton_->clicked.add(*this, &GDPRTipsDlgControl::OnOKButtonClick);
    ResetGDPRButton_->clicked.add(*this, &GDPRTipsDlgControl::OnResetGDPRButtonClick);
    CmpButton_->clicked.add(*this, &GDPRTipsDlgControl::OnCmpButtonClick);
    offer(*ResetGDPRButton_, Admob::current && Admob::current->IsGDPRObtained());
    offer(*CmpButton_, CMPHandle::Instance().isInitialized);
}

void GDPRTipsDlgControl::offer(Button& button, bool offered) {
    button.object().setActive(offered);
    if (offered) return;
    const float line = button.object().rect()->height() + button.object().parent()->get<Layout>()->spacing.y;
    LayoutRect& sheet = *object().rect();
    sheet.setSize(sheet.size() - Vec2{0, line});
}

void GDPRTipsDlgControl::OnOKButtonClick() { object().get<Popup>()->Close(); }

void GDPRTipsDlgControl::OnResetGDPRButtonClick() {
    if (Admob::current) Admob::current->ResetGDPR();
}

void GDPRTipsDlgControl::OnCmpButtonClick() { CMPHandle::Instance().ShowCmpLayer(); }

}  // namespace game
