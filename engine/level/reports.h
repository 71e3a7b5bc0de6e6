// What the level controller reports of one play of a level. The game completes the records and sends them.
#pragma once

#include <array>
#include <string>

namespace engine {

struct UserData {
    std::string message, type, level;
};

struct UserStartData : UserData {
    std::string key;                  // the time of the start
    std::array<std::string, 4> item;  // boosters chosen before the level
};

struct UserEndData : UserData {
    std::array<std::string, 4> preitem;
    std::string dtime, step, star, score;
    std::array<std::string, 3> target;
    std::array<std::string, 10> item;
    std::string first, ad, random, fuuulife;
};

struct UserPauseData : UserData {
    std::string key;
};

}  // namespace engine
