// Which moves the board allows, and what a move of the player counts.
#include "engine/board/ask_board.h"
#include "engine/board/level.h"
#include "engine/core/hooks.h"
#include "engine/level/game_manager.h"

namespace engine {

namespace {

// Also a piece that a new deal has placed and not shown yet.
bool present(const Kw_Jewel* jewel) {
    return jewel && (jewel->object().activeInTree() || jewel->inResetCache) && !jewel->IsDestroyed;
}

}  // namespace

// The rope on the edge between two neighbouring cells belongs to the lower or left one.
bool GameManager::ropeInWay(KwVector2Int from, KwVector2Int to, bool swing) const {
    const KwMapData& map = KwMapData::Instance();
    if (!map.ExistRope()) return false;
    const bool upright = from.x == to.x;  // the step, not the rope
    const bool backward = to.x < from.x || to.y < from.y;
    const KwVector2Int owner = backward ? to : from;
    Rope* rope = map.GetRope(owner.x, owner.y, upright);
    if (rope && swing) backward ? rope->SwingRight() : rope->SwingLeft();
    return rope;
}

bool GameManager::IsMoveValid(Kw_Jewel* target, Kw_Jewel* destination, bool swingRopes) {
    return target && destination && target != destination && Level::IsSwappable(*target) &&
           Level::IsSwappable(*destination) &&
           !ropeInWay(target->GetCurPos(), destination->GetCurPos(), swingRopes);
}

bool GameManager::IsMoveValid(Kw_Jewel* jewel, int targetPosCol, int targetPosRow, bool swingRopes) {
    const KwVector2Int to{targetPosCol, targetPosRow};
    return present(jewel) && jewel->inView() && !jewel->IsLocked() && jewel->AllowMove() &&
           !jewel->beDyeTarget && jewel->GetCurPos() != to && !jewel->IsDirt &&
           !ropeInWay(jewel->GetCurPos(), to, swingRopes);
}

const Match* GameManager::CheckSwipeBack(bool swipeByGlove, int jewelId) {
    const Match* match = askLevel(&Level::FindBestMatch, jewelId, 0);
    if (!match || swipeByGlove) return match;
    for (int i = 0; i < match->length; ++i) {
        const Kw_Jewel* jewel = match->jewels[size_t(i)].get();
        if (jewel && jewel->id == jewelId) return match;
    }
    return nullptr;
}

void GameManager::OnValidSwipe() {
    CleanShowHint();
    EventSystem::Instance().PushSynchronizationEvent("EVENT_HEADERMOVE_ONMOVE");
    visiableMove = true;
    decayDropInfoMan.Move();
    ++KwMapData::Instance().visiableMoveCount;
}

}  // namespace engine
