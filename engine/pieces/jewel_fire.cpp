// What a cleared piece does before it leaves the board: plain ones break, power-ups go off. Each is a sequence
// that runs on the piece.
#include "engine/core/engine_config.h"
#include "engine/core/hooks.h"
#include "engine/pieces/kw_jewel.h"

namespace engine {


namespace {

const KwMapDataDelegate& game() { return KwMapDataDelegate::Instance(); }

}  // namespace

Sequence Kw_Jewel::OnHitEffect(JewelHit hit) {
    co_await seconds(hit.delay);
    if (game().IsGameManagerNull()) co_return;
    PlayResetAni();
    SetJewelPicVisiable(false);
    co_await start(clearPlain(hit));
}

Sequence Kw_Jewel::clearPlain(JewelHit hit) {
    if (hit.IsGameOnHit) reportHit(hit, true);
    if (hit.ShowCrush && !isColorBomb() && !isDyeChanged && !inCombinBoom && !isToghtering)
        AddShatterEffect({}, hit.is_effect_hit);
    if (IsLilipad) EventSystem::Instance().PushEvent("EVENT_AUDIO_PLAY_BY_KEY", "LilipadDestroySound");
    OnDestroyCallBack();
    co_await seconds(GetWaitDestoryTime());
    Collect();
    co_await seconds(0.1);
    const KwVector2Int cell = GetCurPos();
    DestroyJewel();
    if (isSewageTank || isMysterBox || IsFruit) DestoryCallBack(cell.x, cell.y);
}

// Lets what else is in the cell, and around it, feel the hit.
void Kw_Jewel::reportHit(const JewelHit& hit, bool neighbors) {
    CellHit report;
    report.jewel = this;
    report.column = column;
    report.row = row;
    report.neighbors = neighbors;
    report.powerup = powerUp_;
    report.is_effect_hit = hit.is_effect_hit;
    report.skipNeighborPos = hit.skipNeighborPos;
    pushCellHit(report);
}

Sequence Kw_Jewel::ProcessLastHit(JewelHit hit) {
    if (hitPoints_ < 1) co_return;
    if (isSewageTank) EventSystem::Instance().PushEvent("EVENT_AUDIO_PLAY_BY_KEY", "sewageTankDieSound");
    SetHitPoint(0, false);
    OnHitCallBack(0, {});
    if (const float wait = DestroyUntilLanded(); wait > 0) {
        co_await seconds(wait);
        co_await until([this] { return IsLanded; });
    }
    JewelHit last;
    last.target = hit.target;
    last.delay = hit.delay;
    last.IsGameOnHit = false;
    last.orbSelectColor = hit.orbSelectColor;
    startClearing(last);
}

bool Kw_Jewel::leaveBoardAsFruit() {
    if (!game().Level_IsFruitDropLayer(column, row) || IsLocked() ||
        game().Level_HaveTeleporterEntrance(column, row))
        return false;
    EventSystem::Instance().PushSynchronizationEvent("EVENT_ON_BANANA_DROP", &object());
    IsDestroyed = true;
    JewelHit hit;
    hit.target = this;
    hit.delay = EleMoveParams().togetherWaitTime + 0.1f;
    hit.IsGameOnHit = false;
    start(OnHitEffect(hit));
    return true;
}

}  // namespace engine
