#include "engine/level/level_hooks.h"

#include "engine/board/level_data.h"
#include "engine/board/live_level.h"
#include "engine/core/hooks.h"
#include "engine/level/level_controller.h"

namespace engine {

namespace {

// Passes the call on to a method of the level's controller: none, false or 0 while there is none.
template <auto method, class Result, class... Args>
Result askCurrent(Args... args) {
    LevelController* controller = LevelController::current.get();
    return controller ? Result((controller->deal.*method)(args...)) : Result();
}
template <auto method, class Result, class... Args>
void askController(Hook<Result(Args...)>& slot) {
    slot = askCurrent<method, Result, Args...>;
}

}  // namespace

void fillLevelHooks() {
    BoardHooks& h = BoardHooks::instance();
    h.hasController = [] { return LevelController::current.get() != nullptr; };

    h.needsElementTurns = [] {
        const Board* board = builtBoard();
        return board && board->levelData->needsElementTurns();
    };

    askController<&LevelDeal::randomColorWithoutMatch>(h.randomColorWithoutMatch);
    askController<&LevelDeal::randomColorToDeal>(h.randomColorToDeal);
}

}  // namespace engine
