#include "engine/level/level_hooks.h"

#include "engine/board/level_data.h"
#include "engine/core/hooks.h"
#include "engine/level/game_manager.h"

namespace engine {

namespace {

const KwMapDataDelegate& hooks() { return KwMapDataDelegate::Instance(); }

// Passes the call on to a method of the level's controller: none, false or 0 while there is none.
template <auto method, class Result, class... Args>
Result askCurrent(Args... args) {
    GameManager* controller = GameManager::current.get();
    return controller ? Result((controller->*method)(args...)) : Result();
}
template <auto method, class Result, class... Args>
void askController(Hook<Result(Args...)>& slot) {
    slot = askCurrent<method, Result, Args...>;
}

}  // namespace

void FillLevelHooks() {
    KwMapDataDelegate& h = KwMapDataDelegate::Instance();
    h.GetLevelControllerExists = [] { return GameManager::current.get() != nullptr; };
    h.GetLevelHander = [] { return GameManager::current ? GameManager::current->getLevel() : nullptr; };

    h.Level_NeedAutoProcess = [] {
        const Level* level = hooks().GetLevelHander();
        return level && level->levData->NeedAutoProcess();
    };

    askController<&GameManager::GetRandomColorWithoutTriple>(h.GameManager_GetRandomColorWithoutTriple);
    askController<&GameManager::GetRandomColorInConfigWithoutTriple>(
        h.GameManager_GetRandomColorInConfigWithoutTriple);
}

}  // namespace engine
