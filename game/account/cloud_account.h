// The player's account in the cloud: logging in and out, and whose progress is the one that counts. The
// device's and the account's are compared once, after a login; before that nothing is written for the
// account, so that a new phone can't replace what is saved there. What fails then is tried again whenever a
// scene opens.
#pragma once

#include <functional>
#include <optional>

#include "engine/core/message.h"
#include "engine/core/singleton.h"
#include "engine/core/stored_value.h"
#include "game/account/player_progress.h"

namespace game {

struct CloudUser;

inline const engine::Message<bool> loginEnded;  // one by hand: whether it went well
inline const engine::Message<> loggedOut;
inline const engine::Message<> progressReplaced;  // by another one: the map has to be made anew

class CloudAccount : public engine::Singleton<CloudAccount> {
  public:
    engine::Stored<std::string> socialUserId{"SD_FacebookUserId"};
    engine::Stored<std::string> cloudUserId{"SD_FirebaseUserId"};
    engine::Stored<std::string> cloudUserName{"SD_FirebaseUserName"};
    engine::Stored<int> gotLoginReward{"AlreadyGotFacebookLoginRewards"};  // 1: for the first login

    static constexpr double patience = 30;  // seconds, for a login by hand

    // Both services are there, and this build is meant to use them.
    static bool isOffered();
    bool isLoggedIn() const { return !cloudUserId.get().empty(); }
    // What the player does may be written for this account.
    bool isMerged() const { return merged_; }

    // At the launch: takes up the login and the progress, as long as the launch scene waits.
    void logInAtStart(std::function<void()> done);
    void endLaunch() { launching_ = false; }
    // By hand.
    void login();
    void logout();
    // Compares the progress of device and account, after a login by hand; the player may have to choose.
    void compareAfterLogin();
    // Reads the account's progress where that failed before, without holding anybody up. When it is the
    // device's that counts, it is saved; everything else waits for the map.
    void catchUp();
    bool hasToCompare() const { return theirs_.has_value(); }
    void compare();
    // Coins for the first login of all.
    void giveFirstLoginReward();

  private:
    enum class Choice { device, account, ask };
    Choice choose(const PlayerProgress& ours, const PlayerProgress& theirs) const;
    void take(const CloudUser& user);
    void read(std::function<void()> done);
    void decide(std::function<void()> done);
    void keep(Choice choice);

    // Whose progress is on this device: an account's cloud id; empty for nobody's yet.
    engine::Stored<std::string> owner_{"SD_ProgressOwner"};
    bool launching_ = true, merged_ = false;
    int attempt_ = 0;                       // answers to earlier ones don't count
    std::optional<PlayerProgress> theirs_;  // the account's progress, as long as nothing is decided
};

}  // namespace game
