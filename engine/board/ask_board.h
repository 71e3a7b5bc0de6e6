// Questions to the board being played, for code that may run without one; the answer is none, false or 0
// then.
//
//   askBoard(&Board::hasSpawner, column, row)
//   askPieces(&JewelPool::restingJewelAt, column, row)
#pragma once

#include "engine/board/live_level.h"

namespace engine {

template <class Method, class... Args>
auto askBoard(Method question, Args... args) {
    Board* board = builtBoard();
    using Result = decltype((board->*question)(args...));
    return board ? (board->*question)(args...) : Result();
}

template <class Method, class... Args>
auto askPieces(Method question, Args... args) {
    JewelPool* pool = livePieces();
    using Result = decltype((pool->*question)(args...));
    return pool ? (pool->*question)(args...) : Result();
}

}  // namespace engine
