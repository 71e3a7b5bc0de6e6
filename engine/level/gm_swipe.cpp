// What the player's gestures do on the board.
#include "engine/board/block.h"
#include "engine/core/hooks.h"
#include "engine/core/play_sound.h"
#include "engine/level/game_manager.h"
#include "engine/level/play_new_scene_objs.h"
#include "engine/pieces/moving_jewel_manager.h"
#include "engine/pieces/swip_jewel_util.h"

namespace engine {

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

bool isSwipe(Actions action) { return action <= Actions::Down; }

// While a tutorial runs it allows only the move that it teaches.
bool isAllowed(Kw_Jewel& target, Kw_Jewel* destination) {
    return !KwMapData::Instance().hintManagerVisiable ||
           KwMapDataDelegate::Instance().HintManager_IsMoveValid(&target, destination, false);
}

}  // namespace

void GameManager::touch(Vec3 position) {
    // A press that was broken off has left its glow.
    if (selectedJewel) selectedJewel->OnTouchRelease();
    selectedJewel = poolManager->GetJewelAtPositionInView(position);
    if (selectedJewel) {
        selectedJewel->OnTouch();
        const ClipPlayer* player = selectedJewel->JewelTipsAni.get();
        if (player && !player->playing() && !selectedJewel->IsLocked()) selectedJewel->PlayAni("Touched");
    }
    bus().PushEvent("EVENT_ON_TOUCH", position.xy());
}

void GameManager::OnSwipe(const Gesture& gesture) {
    using enum GameEnum::GameModes;
    const PlayNewSceneObjs* scene = PlayNewSceneObjs::instance();
    if (headerTargetIsShowing || !level || !scene || !scene->GameCamera) return;

    const KwMapData& map = KwMapData::Instance();
    const Actions action = gesture.action;
    const Vec3 position = scene->GameCamera->screenToWorld(gesture.TouchPosition);
    const KwVector2Int cell{int(std::floor(position.x + 0.5f)), int(std::floor(position.y + 0.5f))};
    const bool play = GameMode() == Play;
    if (action == Actions::Touch && play) return touch(position);
    if (map.moveCount < 1 && level->TimeLimit < 1) return;
    const bool acts = action <= Actions::DoubleTap;
    if (acts && play && selectedJewel) selectedJewel->OnTouchRelease();

    const bool allowed =
        play ? !KwMapDataDelegate::Instance().Level_IsLevelCompleted() : GameMode() == Hint && IsLanded();
    if (!acts || !allowed || !map.allowMove || MovingJewelManager::Instance().IsJewelMoving()) return;

    selectedJewel = poolManager->GetJewelAtPositionInView(position);
    if (Kw_Jewel* jewel = selectedJewel.get()) {
        bus().PushSynchronizationEvent("EVENT_SET_SHINE_TIMER", 0.0f);
        if (!map.activeBooster.empty()) {
            if (!useBooster(*jewel, cell, action)) return;
            selectedJewel = nullptr;
            bus().PushSynchronizationEvent("EVENT_HINTMAN_SHOWNEXTOK");
            return;
        }
        if (isSwipe(action))
            swipeJewel(*jewel, action);
        else
            tapJewel(*jewel);
    }

    // An armed booster also works on blocks; the game sees to that.
    if (map.GetRecurtainAtLocation(cell.x, cell.y))
        bus().PushSynchronizationEvent("EVENT_BOOSTER_ON_BLOCK", position, action);
    const bool onBlock = level->GetBlockAtPosition(position);
    if (onBlock) bus().PushSynchronizationEvent("EVENT_BOOSTER_ON_BLOCK", position, action);
    if (selectedJewel || onBlock) return;
    if (useBoosterOnEmptyCell(cell, action)) bus().PushSynchronizationEvent("EVENT_HINTMAN_SHOWNEXTOK");
}

void GameManager::tapJewel(Kw_Jewel& jewel) {
    if (!jewel.IsLocked() && jewel.IsPowerupCanBeTap() && isAllowed(jewel, nullptr))
        start(SwipJewelUtil::TapOnePowerupJewel(&jewel));
}

Kw_Jewel* GameManager::GetActionDestinationJewel(const Kw_Jewel& startJewel, Actions action,
                                                 KwVector2Int& cell) const {
    constexpr KwVector2Int ways[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}};  // in the order of Actions
    cell = {0, 0};
    if (isSwipe(action)) cell = startJewel.GetCurPos() + ways[int(action)];
    return poolManager->GetJewelAtLocationInView(cell.x, cell.y);
}

void GameManager::swipeJewel(Kw_Jewel& jewel, Actions action) {
    KwVector2Int cell;
    Kw_Jewel* other = GetActionDestinationJewel(jewel, action, cell);
    if (level->IsBeCover(cell.x, cell.y) || KwMapData::Instance().GetEleCoverBaseAtLocation(cell.x, cell.y))
        return;
    if (other && jewel.IsLanded && other->IsLanded) {
        HintHandShowBoo = false;
        SwipeJewels(jewel, *other, false);
        selectedJewel = nullptr;
    } else if (!other && IsLanded() && !level->IsEmpty(cell.x, cell.y) &&
               !level->GetBlockAtLocation(cell.x, cell.y)) {
        HintHandShowBoo = false;
        SwipeJewelsPos(jewel, cell, false);
        selectedJewel = nullptr;
    }
}

void GameManager::SwipeJewels(Kw_Jewel& target, Kw_Jewel& destination, bool glove, bool isBug) {
    if (KwMapData::Instance().eventCountSkipJewelSwip != 0 || !SwipJewelUtil::canBeSwapped(target) ||
        !SwipJewelUtil::canBeSwapped(destination) || !Kw_Jewel::JewelLockIds.empty() ||
        IsJewelInMatch(target) || IsJewelInMatch(destination) || !IsMoveValid(&target, &destination, true) ||
        !isAllowed(target, &destination))
        return;

    if (!testMode) showInScene(&PlayNewSceneObjs::HintHandObj, false);
    setIsLanded(false);
    if (!isBug) ShowSwipe_Effect(target, destination.column, destination.row);
    LastMoveVertical = target.column != destination.column;
    SwipJewelUtil::Swipe(target, destination, glove);

    ++swipStep_;
    constexpr int counted[] = {1, 3, 5, 10, 15, 25};
    const bool count = std::find(std::begin(counted), std::end(counted), swipStep_) != std::end(counted);
    if (level->LevelNumber <= 10 || (level->LevelNumber <= 50 && count))
        bus().PushEvent("EVENT_FIRBASELOGEVENT_STRING", "s6_level_action_noob", level->LevelNumber,
                        std::to_string(swipStep_));
    playSound("JewelSwapSound");
}

void GameManager::SwipeJewelsPos(Kw_Jewel& target, KwVector2Int destination, bool swipeByGlove) {
    // The cells of other screens aren't as empty as they look.
    const KwMapData& map = KwMapData::Instance();
    if (destination.y < map.bottom || destination.y > map.top) return;
    if (map.hintManagerVisiable || map.eventCountSkipJewelSwip != 0 || !SwipJewelUtil::canBeSwapped(target) ||
        target.IsLocked() || !IsMoveValid(&target, destination.x, destination.y, true))
        return;
    if (!testMode) showInScene(&PlayNewSceneObjs::HintHandObj, false);
    setIsLanded(false);
    ShowSwipe_Effect(target, destination.x, destination.y);
    LastMoveVertical = target.column != destination.x;
    SwipJewelUtil::SwipeOne(target, destination, swipeByGlove);
    playSound("JewelSwapSound");
}

}  // namespace engine
