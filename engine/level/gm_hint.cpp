// The idle hint: points at a possible move when the player leaves a resting board alone. An automatic player
// makes the move itself.
#include "engine/core/enum_facts.h"
#include "engine/level/level_controller.h"
#include "engine/level/play_scene.h"
#include "engine/pieces/swap_rules.h"
#include "platform/base/random.h"

namespace engine {

namespace {

// Behind pairs of power-ups come the moves that collect what the level still asks for.
void preferTargets(std::vector<Match>& moves) {
    std::ranges::stable_partition(moves, [](const Match& move) {
        if (move.priority == MatchInfo::MatchPriority::effect) return true;
        const Jewel* piece = move.jewels[0].get();
        const LevelTargetInfo* target =
            piece ? findValue(BoardState::instance().targetInfoDict, targetOf(piece->color)) : nullptr;
        return target && !target->isComplete();
    });
}

}  // namespace

// With each move and booster: what it points at may be gone in a moment. A lesson shows and hides its own.
void LevelController::hideHint() {
    hintMoves_.clear();
    hintIndex_ = 0;
    if (!testMode && !BoardState::instance().lessonIsOpen) showInScene(&PlayScene::guideHand, false);
}

void LevelController::showHintWhenLanded() { start(waitAndShowHint()); }

Sequence LevelController::waitAndShowHint() {
    co_await nextFrame();
    while (!isLanded()) co_await seconds(1);
    showHint();
}

void LevelController::pointAt(const Match& move) {
    showInScene(&PlayScene::guideHand, true);
    EventSystem::instance().sendNow("EVENT_HINTHAND_SHOWHINT", std::make_shared<Match>(move));
}

// Power-ups that a tap fires.
std::vector<Jewel*> LevelController::findTaps() const {
    std::vector<Jewel*> taps;
    for (int column = 0; column < level->columns; ++column)
        for (int row = 0; row < level->rows; ++row) {
            Jewel* jewel = level->jewelInViewAt(column, row);
            if (jewel && jewel->isMatchable() && !jewel->isLocked() && jewel->canBeTapped())
                taps.push_back(jewel);
        }
    return taps;
}

void LevelController::showHint() {
    // Each move is shown twice before the next.
    if (!hintMoves_.empty()) {
        if (size_t(hintIndex_) >= hintMoves_.size()) hintIndex_ = 0;
        const Match& move = hintMoves_[size_t(hintIndex_)];
        hintIndex_ += 0.5f;
        if (move.length > 0) {
            pointAt(move);
            if (!testMode) return;
        }
    }
    hintMoves_ = level->possibleMoves();
    preferTargets(hintMoves_);
    hintIndex_ = 0;
    const bool landed = isLanded();
    const std::vector<Jewel*> taps = findTaps();

    if (!hintMoves_.empty()) {
        const Match move = hintMoves_[0];
        hintIndex_ = 0.5f;
        if (move.length < 1 || !landed) return;
        pointAt(move);
        if (testMode && move.jewels[0] && move.jewels[1]) swapJewels(*move.jewels[0], *move.jewels[1], false);
    } else if (!taps.empty()) {
        Jewel* jewel = taps[size_t(Random::shared().range(0, int(taps.size())))];
        if (landed) {
            Match tap;
            tap.jewels.resize(10);
            tap.jewels[0] = jewel;
            tap.length = 1;
            pointAt(tap);
        }
        if (testMode) start(SwapRules::tapPowerUp(jewel));
    } else if (isPlayersTurn()) {
        ++reshuffles;
        shuffleBoard();
    }
}

}  // namespace engine
