#include "game/settings/privocy_policy_control.h"

#include "game/ui/popup.h"
#include "platform/services/device.h"

namespace game {

DESCRIBE(PrivocyPolicyControl) {
    c.field("PrivocyPolicyURL", &PrivocyPolicyControl::PrivocyPolicyURL);
    c.field("TeamOfUseURL", &PrivocyPolicyControl::TeamOfUseURL);
    c.operation("OpenPrivocyPolicy", &PrivocyPolicyControl::OpenPrivocyPolicy);
    c.operation("OpenTeamOfUser", &PrivocyPolicyControl::OpenTeamOfUser);
    c.operation("AcceptPrivocyPolicy", &PrivocyPolicyControl::AcceptPrivocyPolicy);
    c.operation("ClosePrivocyPolicy", &PrivocyPolicyControl::ClosePrivocyPolicy);
}

void PrivocyPolicyControl::OpenPrivocyPolicy() { Device::shared().openAddress(PrivocyPolicyURL); }
void PrivocyPolicyControl::OpenTeamOfUser() { Device::shared().openAddress(TeamOfUseURL); }

void PrivocyPolicyControl::ClosePrivocyPolicy() { object().get<Popup>()->Close(); }

}  // namespace game
