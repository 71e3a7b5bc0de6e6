// Everything that obstacles throw onto the board (throws.h).
#pragma once

#include <array>

#include "game/element_rules/throws.h"

namespace game {

extern const ThrownKind thrownJewels;    // of a trophy's colour, a PieceColor
extern const ThrownKind thrownBubbles;   // in the colours of the pieces whose place they take
extern const ThrownKind thrownLilyPads;  // of a level from 0 to 2
extern const ThrownKind thrownPumpkins;
extern const ThrownKind thrownFruit;  // eggs out of a nest
extern const ThrownKind thrownCookies;
extern const ThrownKind thrownLittleSnakes;  // of a colour from 0 to 2

// What slot machines pay, by the number that their reels stop at. They draw from the first four.
struct SlotPrize {
    engine::GameEnum::PowerUpType kind;
    std::string_view picture;
};
extern const std::array<SlotPrize, 6> slotPrizes;
void throwPrizes(Vec2 from, int prize);  // three of them

}  // namespace game
