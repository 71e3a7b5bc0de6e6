// Short names for what the source files of Kw_Jewel all use. Not for headers.
#pragma once

#include "engine/board/kw_map_data.h"
#include "engine/core/event_system.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/hooks.h"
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

// Adds a target to the shooter's list, for as long as it is on the board: the pool soon uses it again as
// another piece, which nobody has shot at.
inline void holdTarget(Kw_Jewel& shooter, size_t slot, Kw_Jewel& target) {
    shooter.targetList.resize(std::max(shooter.targetList.size(), slot + 1));
    shooter.targetList[slot] = &target;
    target.JewelBeDestroyEvent.push_back([shooter = Ref<Kw_Jewel>(&shooter), gone = &target] {
        if (!shooter) return;
        for (Ref<Kw_Jewel>& held : shooter->targetList)
            if (held == gone) held = nullptr;
    });
}

// The piece goes on living where it stands, whatever its match does.
inline void leaveMatch(Kw_Jewel& piece) {
    piece.inMatch = piece.willBeDestroy = piece.isToghtering = false;
    piece.SetAllowMove(true, false);
}

}  // namespace engine
