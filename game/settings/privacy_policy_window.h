// The window that leads to the pages of the privacy policy and the terms of use.
#pragma once

#include "engine/core/game_config.h"
#include "platform/scene/object.h"

namespace game {

class PrivacyPolicyWindow : public Component {
    COMPONENT(PrivacyPolicyWindow, Component)
  public:
    // The build's own pages, unless the template names others.
    std::string privacyPolicyUrl = engine::GameConfig::instance().privacyUrl;
    std::string termsOfUseUrl = engine::GameConfig::instance().serviceUrl;

    void openPrivacyPolicy();
    void openTermsOfUse();
    void acceptPrivacyPolicy() { closePrivacyPolicy(); }
    void closePrivacyPolicy();
};

}  // namespace game
