// Counts what is played, over the device's whole life and in this run.
#pragma once

#include "engine/core/singleton_component.h"
#include "engine/core/stored_value.h"

namespace game {

class PlayCounts : public engine::SingletonComponent<PlayCounts> {
    COMPONENT(PlayCounts, SingletonComponentBase)
  public:
    void noteStart();
    void noteWin();
    void noteLoss();

    // What else was done on this device, since the game was installed.
    enum Counter { purchases, videos, videosForMoves, freeSpins, spinsForVideos, giftCodeCoins };
    void count(Counter what, int number = 1);
    void noteOffer(std::string_view product);  // of a pack, for money
    std::string statistics() const;            // for testers, a line each

    engine::Stored<int> lifetimeSessions{"totalsessions"};
    engine::Stored<int> lifetimeLevelPlays{"totallevelplays"}, lifetimeLevelWins{"totallevelwins"};
    engine::Stored<float> lifetimeSessionTime{"totalsessiontime"};  // seconds, up to the last scene or pause
    int sessionLevelPlays = 0, sessionLevelWins = 0;
    int lastLevel = 0, lossesInARow = 0;  // failures in a row
    int extraMovesBought = 0;             // in this scene

    void onPause(bool paused) override;
    void onQuit() override { keepTime(); }
    void onSceneLoaded(std::string_view) override;

  protected:
    void init() override { lifetimeSessions += 1; }

  private:
    void keepTime();

    double keptAt_ = 0;  // in game time
};

}  // namespace game
