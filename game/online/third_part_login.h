// The player's identity in a social network and in the cloud, under which a cloud save is kept. This build is
// connected to neither, so nobody becomes linked.
#pragma once

#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"

namespace game {

class ThirdPartLogin : public engine::Singleton<ThirdPartLogin> {
  public:
    engine::Stored<std::string> facebookUserId{"SD_FacebookUserId"};
    engine::Stored<std::string> firebaseUserId{"SD_FirebaseUserId"};
    engine::Stored<std::string> firebaseUserName{"SD_FirebaseUserName"};
    engine::Stored<int> alreadyGotLoginRewards{"AlreadyGotFacebookLoginRewards"};  // 1: for the first login

    bool IsFacebookLogin() const { return !firebaseUserId.get().empty(); }
};

}  // namespace game
