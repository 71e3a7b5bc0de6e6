// What the game's server says about time and versions. Its clock goes on by itself, whatever the player does
// to the device's.
#pragma once

#include <string>
#include <vector>

#include "engine/core/singleton.h"
#include "platform/base/clock.h"

namespace game {

// A player in a ranking.
struct Ranked {
    int count = 0;  // stars, crowns or levels won
    int rank = 0;   // from 1
    std::string nickName;
    int headIcon = 0, headFrame = 0;
};

// When the server lets one of its live events run.
struct ServerPeriod {
    bool isOpen = false;
    int openIndex = 0;  // the number of its period
    platform::DateTime startDateTime, endDateTime;

    int secondsLeft() const;  // by the server's clock; 0 while it is closed
};

class ServerGameData : public engine::Singleton<ServerGameData> {
  public:
    // The first day of year 1, and what passed since the start, until the server has told it.
    platform::DateTime serverTime() const;
    void setServerTime(platform::DateTime time);

    std::vector<int> serverVersion{0, 0, 0};  // zeros until received
    // This program is as new as the server wants it, but for the last number.
    bool isClientNewEnough() const;
    static constexpr int lastShownPlace = 1000;  // those behind it are told no number
    int starRank = 0;                            // the player's place by stars; 0 until received
    int crownRank = 0, crownGroupRank = 0;       // and by crowns, among all and in the player's group
    int lastCrownGroupRank = 0;                  // in the last group that has ended, with an award to take
    int crownCount = 0;                          // that the server knows of
    std::vector<Ranked> starRankings, crownRankings, crownGroupRankings;  // the best first
    int minPlayCrownLevel = 0;  // the won level that opens crown levels; 0 until received
    ServerPeriod crownPeriod;   // a period of crown levels

  private:
    platform::DateTime time_;
    double receivedAt_ = 0;  // in real time
    bool got_ = false;
};

// The device's hours ahead of UTC, and 100.
float timeZoneOffset();

}  // namespace game
