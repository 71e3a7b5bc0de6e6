// What live events have to do with levels. An event that takes part in them says so in a static object beside
// its own code; the flow of levels tells them all and knows none.
//
//   static const LevelEvent season(Feature::season,
//                                  {.won = [](const LevelResult&, int items) { return data().add(items); }});
#pragma once

#include <optional>

#include "engine/core/game_enum.h"

namespace game {

struct LevelResult {
    int number = 0, score = 0, stars = 0;
    bool loop = false, tower = false;  // beside the map's road
    bool forLives = false;             // of the map, the loop or a hard road: what is lost there is lost
    bool hard = false;
    bool collectedTwice = false;  // what events collect
    bool highest = false;         // no later one is opened; also each of the loop
    bool firstPass = false;       // won for the first time
    bool opensNext = false;
};

class LevelEvent {
  public:
    using Feature = engine::GameEnum::Feature;
    struct Acts {
        void (*begun)() = nullptr;
        // Told of every level; `gain` is 0 where the event is closed or gets nothing. Answers how many things
        // the map has to show.
        int (*won)(const LevelResult& level, int gain) = nullptr;
        // Also one that was left, begun anew or closed with the game.
        void (*lost)(const LevelResult& level) = nullptr;
        // What the player would lose by giving up the running level: how many things, or levels of a race.
        // None where the event is closed or has nothing to lose; a mission without things yet answers 0.
        std::optional<int> (*atStake)() = nullptr;
        // Shows what the lost level has cost, if that wasn't seen yet: over the window that offers another
        // try.
        void (*showLoss)() = nullptr;
        // How much a won level brings to it while it is open: `items` is 1, or 2 where all is doubled. Else
        // it is 1 for each level that is won for the first time, but none of the tower.
        int (*worth)(const LevelResult& level, int items) = nullptr;
    };

    LevelEvent(Feature event, Acts acts);
    LevelEvent(const LevelEvent&) = delete;
    ~LevelEvent();

    static void tellBegun();
    static void tellWon(const LevelResult& level);
    static void tellLost(const LevelResult& level);
    static std::optional<int> atStake(Feature event);
    static void showLosses();

  private:
    int gainOf(const LevelResult& level) const;

    Feature event_;
    Acts acts_;
};

}  // namespace game
