// A small game within the game, which a live event plays on a level's board beside the map's road.
#pragma once

#include "engine/board/of_level.h"

namespace game::MiniGame {

inline bool runGoesOn = false;    // a run of them goes on
inline int miniGamesLevelId = 0;  // that is offered: from 8001 on

inline bool isPlaying() {
    const engine::LiveLevel* level = engine::LiveLevel::current;
    return level && level->start.isMiniGame;
}

// The one that is played: what the level's board has to collect for it, and has collected. Its scene shows
// it.
struct State : engine::OfLevel<State> {
    int toCollect = 0, collected = 0;
    bool isOver = false;       // everything is there, or the time is up
    bool isWon = false;        // and isn't booked yet
    bool sheepIsSafe = false;  // all has been shown
};
inline State& state() { return State::live(); }

void countArrived();  // something that was collected; the last one wins the level

}  // namespace game::MiniGame
