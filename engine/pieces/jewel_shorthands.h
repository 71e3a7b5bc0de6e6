// Short names for what the source files of Kw_Jewel all use. Not for headers.
#pragma once

#include "engine/board/kw_map_data.h"
#include "engine/core/event_system.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
#include "engine/core/power_up_type.h"
#include "engine/pieces/kw_jewel.h"

namespace engine {

using Kind = GameEnum::powerUpType;

inline const KwMapDataDelegate& game() { return KwMapDataDelegate::Instance(); }

// Delivers an event at once, or with the next tick.
template <class... Values>
void push(EventId id, Values&&... values) {
    EventSystem::Instance().PushSynchronizationEvent(id, std::forward<Values>(values)...);
}
template <class... Values>
void queue(EventId id, Values&&... values) {
    EventSystem::Instance().PushEvent(id, std::forward<Values>(values)...);
}

inline void show(const Ref<Object>& part, bool shown) {
    if (Object* object = part.get()) object->setActive(shown);
}
inline void hide(const Ref<Object>& part) { show(part, false); }

// The piece goes on living where it stands, whatever its match does.
inline void leaveMatch(Kw_Jewel& piece) {
    piece.inMatch = piece.willBeDestroy = piece.isToghtering = false;
    piece.SetAllowMove(true, false);
}

}  // namespace engine
