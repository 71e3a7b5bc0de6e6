// Short names for what the sources of pieces, power-ups and matches all use. Not for headers.
#pragma once

#include "engine/board/board.h"
#include "engine/core/event_system.h"
#include "engine/core/power_up_kind.h"
#include "engine/core/power_up_type.h"
#include "engine/level/level_game.h"
#include "engine/pieces/jewel.h"

namespace engine {

using Kind = GameEnum::PowerUpType;

inline void show(const Ref<Object>& part, bool shown) {
    if (Object* object = part.get()) object->setActive(shown);
}
inline void hide(const Ref<Object>& part) { show(part, false); }

inline bool isCleared(const LifeRef<Jewel>& piece) { return !piece || piece->claims.clearing; }

// The piece goes on living where it stands, whatever its match does.
inline void leaveMatch(Jewel& piece) {
    piece.claims.match = piece.claims.gathering = piece.claims.held = false;
}

}  // namespace engine
