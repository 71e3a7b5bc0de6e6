// What the level controller reports of one play of a level. The game completes the records and sends them.
#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace engine {

struct LevelReport {
    std::string message, type, level;
};

struct LevelStartReport : LevelReport {
    std::string key;                  // the time of the start
    std::array<std::string, 4> item;  // boosters chosen before the level: first, third, second, for a video
};

struct LevelEndReport : LevelReport {
    std::array<std::string, 4> chosenBoosters;
    std::string secondsPlayed = "0";  // seconds played
    std::string step, star, score;
    std::array<std::string, 3> target;
    std::array<std::string, 10> item;
    std::string first, random, nearWinSamples;
    std::string ad;  // what advertisements have earned

    struct Result {
        std::string type;  // name of a GameEnum::ReportEvent
        int step = 0, star = 0, score = 0;
        std::array<int, 3> target{};  // what is left of the first targets
        std::string nearWinSamples;
        std::array<int, 8> item{};  // uses of each in-level booster
        int first = 0;
        int destroyRedJewelNum = 0, makeMissileNum = 0;
    };
    void fill(const std::array<std::string, 4>& chosen, const Result& result);
};

struct LevelPauseReport : LevelReport {
    std::string key;
};

}  // namespace engine
