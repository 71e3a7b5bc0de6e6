// The idle hint: points at a possible move when the player leaves a resting board alone. An automatic player
// makes the move itself.
#include "engine/core/game_enum_func.h"
#include "engine/level/game_manager.h"
#include "engine/level/play_new_scene_objs.h"
#include "engine/pieces/swip_jewel_util.h"
#include "platform/base/random.h"

namespace engine {

namespace {

// Behind pairs of power-ups come the moves that collect what the level still asks for.
void preferTargets(std::vector<Match>& moves) {
    std::ranges::stable_partition(moves, [](const Match& move) {
        if (move.priority == MatchInfo::matchPriority::effect) return true;
        const Kw_Jewel* piece = move.jewels[0].get();
        const LevelTargetInfo* target = piece ? findValue(KwMapData::Instance().targetInfoDict,
                                                          GameEnumFunc::strToTargetType(piece->color))
                                              : nullptr;
        return target && !target->IsComplete();
    });
}

}  // namespace

// With each move and booster: what it points at may be gone in a moment. A lesson shows and hides its own.
void GameManager::CleanShowHint() {
    TempHintList_.clear();
    curShowHintIndex_ = 0;
    if (!testMode && !KwMapData::Instance().hintManagerVisiable)
        showInScene(&PlayNewSceneObjs::HintHandObj, false);
}

void GameManager::ShowHintIn() { start(ShowHintWait()); }

Sequence GameManager::ShowHintWait() {
    co_await nextFrame();
    while (!IsLanded()) co_await seconds(1);
    ShowHint();
}

void GameManager::pointAt(const Match& move) {
    showInScene(&PlayNewSceneObjs::HintHandObj, true);
    EventSystem::Instance().PushSynchronizationEvent("EVENT_HINTHAND_SHOWHINT",
                                                     std::make_shared<Match>(move));
}

// Power-ups that a tap fires.
std::vector<Kw_Jewel*> GameManager::findTaps() const {
    std::vector<Kw_Jewel*> taps;
    for (int column = 0; column < level->Columns; ++column)
        for (int row = 0; row < level->Rows; ++row) {
            Kw_Jewel* jewel = level->GetJewelInView(column, row);
            if (jewel && jewel->IsMatchable() && !jewel->IsLocked() && jewel->IsPowerupCanBeTap())
                taps.push_back(jewel);
        }
    return taps;
}

void GameManager::ShowHint() {
    // Each move is shown twice before the next.
    if (!TempHintList_.empty()) {
        if (size_t(curShowHintIndex_) >= TempHintList_.size()) curShowHintIndex_ = 0;
        const Match& move = TempHintList_[size_t(curShowHintIndex_)];
        curShowHintIndex_ += 0.5f;
        if (move.length > 0) {
            pointAt(move);
            if (!testMode) return;
        }
    }
    TempHintList_ = level->GetHintList();
    preferTargets(TempHintList_);
    curShowHintIndex_ = 0;
    const bool landed = IsLanded();
    const std::vector<Kw_Jewel*> taps = findTaps();

    if (!TempHintList_.empty()) {
        const Match move = TempHintList_[0];
        curShowHintIndex_ = 0.5f;
        if (move.length < 1 || !landed) return;
        pointAt(move);
        if (testMode && move.jewels[0] && move.jewels[1])
            SwipeJewels(*move.jewels[0], *move.jewels[1], false);
    } else if (!taps.empty()) {
        Kw_Jewel* jewel = taps[size_t(Random::shared().range(0, int(taps.size())))];
        if (landed) {
            Match tap;
            tap.jewels.resize(10);
            tap.jewels[0] = jewel;
            tap.length = 1;
            pointAt(tap);
        }
        if (testMode) start(SwipJewelUtil::TapOnePowerupJewel(jewel));
    } else if (isPlayersTurn()) {
        ++NoMatchResetTimes_RECORD;
        UpdateAllJewel();
    }
}

}  // namespace engine
