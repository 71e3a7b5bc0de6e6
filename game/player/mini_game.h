// A small game within the game, which a live event plays on a level's board beside the map's road.
#pragma once

namespace game::MiniGame {

inline bool runGoesOn = false;    // a run of them goes on
inline bool isPlaying = false;    // one is being played
inline int miniGamesLevelId = 0;  // that is offered: from 8001 on
inline bool isWon = false;        // and has come to its end: the level counts as won

// What the level's board has to collect for it, and has collected. Its scene shows it.
inline int toCollect = 0, collected = 0;

}  // namespace game::MiniGame
