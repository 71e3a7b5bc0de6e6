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

    std::string storeUrl;  // the game in the store
    std::string facebookPageUrl;
    std::string privacyUrl, serviceUrl;  // privacy policy, terms of use
    std::string email;                   // support
    std::string emailLog;                // logs of quality assurance
    std::string emailLevelTest;          // reports of level tests
};

}  // namespace engine
