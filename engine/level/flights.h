// Flights of things that are collected or thrown across the board.
#pragma once

#include "platform/scene/object.h"

namespace engine::Flights {

using MoveComplete = std::function<void()>;

// Flies in a bow to a place beside its parent's other children, changing its size on the way, and is hidden
// there. Takes 1.6 times `time`. A hidden object doesn't fly, and nobody is called.
Sequence flyTo(Ref<Object> object, Vec3 target, float time, MoveComplete callback, Vec2 targetScale);
// Flies over the middle of the way to another object, which may move. With a callback it is destroyed there.
Sequence flyTo(Ref<Object> object, Ref<Object> target, float time, MoveComplete callback);

}  // namespace engine::Flights
