// Counts what is played, over the device's whole life and in this run.
#pragma once

#include "engine/core/mono_singleton.h"
#include "engine/core/stored_value.h"

namespace game {

using namespace platform;

class SessionManager : public engine::MonoSingleton<SessionManager> {
    COMPONENT(SessionManager, MonoSingletonBase)
  public:
    void OnLevelStart();
    void OnLevelCompleted();
    void OnMissionFailed();

    // What else was done on this device, since the game was installed.
    enum Counter { purchases, videos, videosForMoves, freeSpins, spinsForVideos, giftCodeCoins };
    void count(Counter what, int number = 1);
    void OnViewOffer(std::string_view product);  // of a pack, for money
    std::string statistics() const;              // for testers, a line each

    engine::Stored<int> LifeTimeSessions{"totalsessions"};
    engine::Stored<int> LifetimeLevelPlays{"totallevelplays"}, LifeTimeLevelWins{"totallevelwins"};
    engine::Stored<float> LifeTimeSessionTime{"totalsessiontime"};  // seconds, up to the last scene or pause
    int SessionLevelPlays = 0, SessionLevelWins = 0;
    int LastLevel = 0, LastLevelLoses = 0;  // failures in a row
    int ExtraMovesBought = 0;               // in this scene

    void onPause(bool paused) override;
    void onQuit() override { keepTime(); }
    void onSceneLoaded(std::string_view) override;

  protected:
    void Init() override { LifeTimeSessions += 1; }

  private:
    void keepTime();

    double keptAt_ = 0;  // in game time
};

}  // namespace game
