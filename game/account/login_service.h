// The door to the social network with which players save their progress, and through it to their account in
// the cloud. The released game has none, so `current` is empty, and nothing speaks of accounts.
#pragma once

#include <functional>
#include <optional>
#include <string>

namespace game {

struct CloudUser {
    std::string socialId, cloudId, name;
};

class LoginService {
  public:
    static inline LoginService* current = nullptr;
    virtual ~LoginService() = default;

    // None when the player has changed his mind, or it didn't work. Quietly, it only takes up an earlier
    // login.
    virtual void login(bool quietly, std::function<void(std::optional<CloudUser>)> done) = 0;
    virtual void logout() = 0;
};

}  // namespace game
