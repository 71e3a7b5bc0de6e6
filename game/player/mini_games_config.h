// A small game within the game, which a live event plays on a level's board beside the map's road.
#pragma once

namespace game::MiniGamesConfig {

inline bool IsStartGame = false;   // a run of them goes on
inline bool IsGamesLevel = false;  // one is being played
inline int miniGamesLevelId = 0;   // that is offered: from 8001 on
inline bool IsEndGame = false;     // and has come to its end: the level counts as won

// What the level's board has to collect for it, and has collected. "EVENT_MINIGAMESCOLLECT" tells of changes.
inline int AllCollectNum = 0, NowCollectNum = 0;

}  // namespace game::MiniGamesConfig
