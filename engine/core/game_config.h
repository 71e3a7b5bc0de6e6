// Settings of this build, which the build writes (cmake/Secrets.cmake): whether it is for quality assurance,
// and the pages and mail addresses that belong to the game.
#pragma once

#include <string>
#include <string_view>

#include "engine/core/singleton.h"

namespace engine {

class GameConfig : public Singleton<GameConfig> {
  public:
    GameConfig();  // reads Data/GameConfig.txt
    explicit GameConfig(std::string_view text);

    bool isQA = false;  // developer panels, log capture, fixed answers for player tests

    std::string GooglePlusURL;  // the game in the store
    std::string FacebookPageURL;
    std::string PrivacyURL, ServiceURL;  // privacy policy, terms of use
    std::string Email;                   // support
    std::string EmailLog;                // logs of quality assurance
    std::string EmailLevelTest;          // reports of level tests
};

}  // namespace engine
