// What happens to the pieces of the level being played, for whoever keeps count of it: reports, missions of
// events. Nothing on the board depends on them.
//
//   pieceCleared.send(this);
#pragma once

#include "engine/core/game_enum.h"
#include "engine/core/message.h"

namespace engine {

class Jewel;

inline const Message<const Jewel*> pieceCleared;    // it still lies in its cell
inline const Message<const Jewel*> pieceCollected;  // on the way to whoever needs it
inline const Message<GameEnum::PowerUpType> powerUpMade;
inline const Message<> pairFired;  // two power-ups have gone off as one

}  // namespace engine
