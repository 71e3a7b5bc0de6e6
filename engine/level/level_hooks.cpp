#include "engine/level/level_hooks.h"

#include "engine/core/hooks.h"
#include "engine/level/game_manager.h"
#include "engine/pieces/kw_teleporter.h"

namespace engine {

namespace {

const KwMapDataDelegate& hooks() { return KwMapDataDelegate::Instance(); }

// Passes the call on to a method of the level being played: none, false or 0 while there is none.
template <auto method, class Result, class... Args>
Result askLevel(Args... args) {
    Level* level = hooks().GetLevelHander();
    return level ? Result((level->*method)(args...)) : Result();
}
template <auto method, class Result, class... Args>
void ask(Hook<Result(Args...)>& slot) {
    slot = askLevel<method, Result, Args...>;
}

// The same for the registry of pieces.
template <auto method, class Result, class... Args>
Result askPool(Args... args) {
    PoolManager* pool = PoolManager::Instance();
    return pool ? Result((pool->*method)(args...)) : Result();
}
template <auto method, class Result, class... Args>
void askPieces(Hook<Result(Args...)>& slot) {
    slot = askPool<method, Result, Args...>;
}

// The same for the level's controller.
template <auto method, class Result, class... Args>
Result askCurrent(Args... args) {
    GameManager* controller = GameManager::current.get();
    return controller ? Result((controller->*method)(args...)) : Result();
}
template <auto method, class Result, class... Args>
void askController(Hook<Result(Args...)>& slot) {
    slot = askCurrent<method, Result, Args...>;
}

bool teleporterAt(int col, int row, Rec_TeleporterInfo& info) {
    const Level* level = hooks().GetLevelHander();
    const Kw_Teleporter* end = level ? level->GetTeleporterAtLocation(col, row) : nullptr;
    if (!end) return false;
    const Kw_Teleporter* target = end->target();
    info = {.isDown = end->IsDown, .hasTarget = target != nullptr, .isPassed = end->isPassed()};
    if (target) info.targetCol = target->Column, info.targetRow = target->Row;
    return true;
}

}  // namespace

void FillLevelHooks() {
    KwMapDataDelegate& h = KwMapDataDelegate::Instance();
    h.GetLevelControllerExists = [] { return GameManager::current.get() != nullptr; };
    h.GetLevelHander = [] { return GameManager::current ? GameManager::current->getLevel() : nullptr; };
    h.getCurrentLevelData = [] {
        const Level* level = hooks().GetLevelHander();
        return level ? level->levData.get() : nullptr;
    };

    ask<&Level::IsCellEmpty>(h.IsCellEmpty);
    ask<&Level::IsBeCover>(h.IsBeCover);
    ask<&Level::GetMoveJewelInGravityPath>(h.GetMoveJewelInGravityPath);
    ask<&Level::IsCellLocked>(h.IsCellLocked);
    ask<&Level::HaveSpawn>(h.Level_HaveSpawn);
    ask<&Level::HaveTeleporterEntrance>(h.Level_HaveTeleporterEntrance);
    ask<&Level::HaveTeleporter>(h.Level_HaveTeleporter);
    ask<&Level::IsCoverByBlock>(h.Level_IsCoverByBlock);
    ask<&Level::IsCellReachable>(h.Level_IsCellReachable);
    ask<&Level::GetBlockAtLocation>(h.Level_GetBlockAtLocation);
    ask<&Level::GetTopBlockAtLocation>(h.Level_GetTopBlockAtLocation);
    ask<&Level::GetMiddleBlockAtLocation>(h.Level_GetMiddleBlockAtLocation);
    ask<&Level::FindBestMatch>(h.Level_FindBestMatch);
    ask<&Level::GetHintList>(h.Level_GetHintList);
    h.Level_IsFruitDropLayer = [](int c, int r) {
        const LevelData* data = hooks().getCurrentLevelData();
        return data && data->GetIsGravityEnd(c, r);
    };
    h.Level_TeleportersLanded = [] {
        const LevelData* data = hooks().getCurrentLevelData();
        return data && data->TeleportersLanded();
    };
    h.Level_NeedAutoProcess = [] {
        const LevelData* data = hooks().getCurrentLevelData();
        return data && data->NeedAutoProcess();
    };
    h.Level_GetRecTeleporterInfoAtLocation = teleporterAt;

    askPieces<&PoolManager::GetJewelAtLocation>(h.PoolManager_GetJewelAtLocation);
    askPieces<&PoolManager::GetJewelAtLocationInView>(h.PoolManager_GetJewelAtLocationInView);
    askPieces<&PoolManager::GetJewelAtCoordination>(h.PoolManager_GetJewelAtCoordination);
    askPieces<&PoolManager::GetJewelAtCoordinationInView>(h.PoolManager_GetJewelAtCoordinationInView);
    askPieces<&PoolManager::GetPooledJewel>(h.PoolManager_GetPooledJewel);

    askController<&GameManager::IsJewelMoveableGameMode>(h.IsJewelMoveableGameMode);
    askController<&GameManager::CheckSwipeBack>(h.GameManager_CheckSwipeBack);
    askController<&GameManager::GetRandomColorWithoutTriple>(h.GameManager_GetRandomColorWithoutTriple);
    askController<&GameManager::GetRandomColorInConfigWithoutTriple>(
        h.GameManager_GetRandomColorInConfigWithoutTriple);
    h.GameManager_IsMoveValid = [](Kw_Jewel* target, Kw_Jewel* destination, bool swingRopes) {
        return GameManager::current && GameManager::current->IsMoveValid(target, destination, swingRopes);
    };
}

}  // namespace engine
