#include "game/ads/ad_consent.h"
#include "game/settings/gdpr_window.h"
#include "game/ui/popup.h"
#include "platform/ui/layouts.h"

namespace game {

DESCRIBE(GdprWindow) {
    c.field("okButton", &GdprWindow::okButton_);
    c.field("resetConsentButton", &GdprWindow::resetConsentButton_);
    c.field("consentButton", &GdprWindow::consentButton_);
    c.operation("Close", &GdprWindow::close);
}

void GdprWindow::onCreate() {
    okButton_->clicked.add(*this, &GdprWindow::close);
    resetConsentButton_->clicked.add(*this, &GdprWindow::askConsentAgain);
    consentButton_->clicked.add(*this, &GdprWindow::askConsent);
    offer(*resetConsentButton_, AdConsentForm::current && AdConsentForm::current->hasConsentAnswer());
    offer(*consentButton_, ConsentForms::instance().isInitialized);
}

void GdprWindow::offer(Button& button, bool offered) {
    button.object().setActive(offered);
    if (offered) return;
    const float line = button.object().rect()->height() + button.object().parent()->get<Layout>()->spacing.y;
    LayoutRect& sheet = *object().rect();
    sheet.setSize(sheet.size() - Vec2{0, line});
}

void GdprWindow::close() { object().get<Popup>()->close(); }

void GdprWindow::askConsentAgain() {
    if (AdConsentForm::current) AdConsentForm::current->askConsentAgain();
}

void GdprWindow::askConsent() { ConsentForms::instance().showForm(); }

}  // namespace game
