#include "game/settings/privacy_policy_window.h"
#include "game/ui/popup.h"
#include "platform/services/device.h"

namespace game {

DESCRIBE(PrivacyPolicyWindow) {
    c.field("privacyPolicyUrl", &PrivacyPolicyWindow::privacyPolicyUrl);
    c.field("termsOfUseUrl", &PrivacyPolicyWindow::termsOfUseUrl);
    c.operation("OpenPrivacyPolicy", &PrivacyPolicyWindow::openPrivacyPolicy);
    c.operation("OpenTermsOfUse", &PrivacyPolicyWindow::openTermsOfUse);
    c.operation("AcceptPrivacyPolicy", &PrivacyPolicyWindow::acceptPrivacyPolicy);
    c.operation("ClosePrivacyPolicy", &PrivacyPolicyWindow::closePrivacyPolicy);
}

void PrivacyPolicyWindow::openPrivacyPolicy() { Device::shared().openAddress(privacyPolicyUrl); }
void PrivacyPolicyWindow::openTermsOfUse() { Device::shared().openAddress(termsOfUseUrl); }

void PrivacyPolicyWindow::closePrivacyPolicy() { object().get<Popup>()->close(); }

}  // namespace game
