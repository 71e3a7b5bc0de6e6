// Questions to the board being played, for code that may run without one; the answer is none, false or 0
// then.
//
//   askLevel(&Level::hasSpawner, column, row)
//   askPieces(&JewelPool::restingJewelAt, column, row)
#pragma once

#include "engine/board/jewel_pool.h"
#include "engine/board/level.h"
#include "engine/core/hooks.h"

namespace engine {

template <class Method, class... Args>
auto askLevel(Method question, Args... args) {
    Level* level = BoardHooks::instance().level();
    using Result = decltype((level->*question)(args...));
    return level ? (level->*question)(args...) : Result();
}

template <class Method, class... Args>
auto askPieces(Method question, Args... args) {
    JewelPool* pool = JewelPool::instance();
    using Result = decltype((pool->*question)(args...));
    return pool ? (pool->*question)(args...) : Result();
}

}  // namespace engine
