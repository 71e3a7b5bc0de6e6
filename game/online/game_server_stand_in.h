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
    std::map<std::string, int> codes = {{"WELCOME", -1}, {"COINS500", -1}};  // gifts, and which guest has them

  private:
    struct Action;
    static const Action actions[];

    Json exchange(const Json& request);

    // The others in a ranking: evenly spread from the best one down.
    struct Rivals {
        int count, best;
        float step;
        int has(int rival) const;
    };
    static const Rivals byStars, byCrowns, inGroup, inCup;
    static int place(const Rivals& rivals, int own);  // of the player; 0 before he has anything
    // All with him among them, the best first.
    Json ranking(const Rivals& rivals, int own, std::string_view countKey);

    Json turtles();  // the lanes of the player's race
    void endCrownPeriod();

    struct Standing {
        int round = 0, won = 0;  // a period, and the levels or crowns won in it
    };
    struct Guest {
        std::string name = "Player";
        int head = 43, frame = 48, stars = 0;
        Standing race = {}, cup = {}, crowns = {};
        int crownsBefore = 0;  // in the last period, while its prize waits
    };
    std::map<int, Guest> guests_ = {{1, {}}};
    int guest_ = 0;  // who is logged in
    Guest& own() { return guests_[guest_]; }
};

}  // namespace game

#endif
