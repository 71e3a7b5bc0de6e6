// The game's server for developers and tests: a function for each action, over a small state of its own.
#pragma once

#ifdef JEWELS_QA

#include <map>
#include <set>
#include <string>

#include "platform/storage/json.h"

namespace game {

class GameServerStandIn {
  public:
    using Json = platform::Json;

    // To a post of this body, with this "Authorization" header.
    std::string answer(std::string_view action, const std::string& body, std::string_view authorization);

    int logins = 0;
    std::set<std::string> codes = {"WELCOME", "COINS500"};  // gifts that wait for somebody

  private:
    struct Action;
    static const Action actions[];

    Json exchange(const Json& request);

    Json ranking(std::string_view list, std::string_view countKey) const;

    Json turtles();   // the lanes of the player's race
    Json cupGroup();  // his group in the King's Cup, the best first
    int cupPlace();   // his place there; 0 before he has won a level for it

    struct Standing {
        int round = 0, won = 0;  // a period, and the levels won for it
    };
    struct Guest {
        std::string name = "Player";
        int head = 43, frame = 48, stars = 0;
        Standing race = {}, cup = {};
    };
    std::map<int, Guest> guests_ = {{1, {"Ada", 44, 49, 57}}, {2, {"Linus", 45, 50, 33}}};
    int guest_ = 0;  // who is logged in
    Guest& own() { return guests_[guest_]; }
};

}  // namespace game

#endif
