// The window that leads to the pages of the privacy policy and the terms of use.
#pragma once

#include "engine/core/game_config.h"
#include "platform/scene/object.h"

namespace game {

using namespace platform;

class PrivocyPolicyControl : public Component {
    COMPONENT(PrivocyPolicyControl, Component)
  public:
    // The build's own pages, unless the template names others.
    std::string PrivocyPolicyURL = engine::GameConfig::Instance().PrivacyURL;
    std::string TeamOfUseURL = engine::GameConfig::Instance().ServiceURL;

    void OpenPrivocyPolicy();
    void OpenTeamOfUser();
    void AcceptPrivocyPolicy() { ClosePrivocyPolicy(); }
    void ClosePrivocyPolicy();
};

}  // namespace game
