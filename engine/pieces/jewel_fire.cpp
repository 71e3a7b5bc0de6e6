// How a cleared piece leaves the board: plain ones break, power-ups go off as their kind's source in
// power_ups/ says. Each is a sequence that runs on the piece; the sweeps and blasts that it waits for run on
// the level controller.
#include "engine/board/ask_board.h"
#include "engine/core/engine_config.h"
#include "engine/core/play_sound.h"
#include "engine/level/game_manager.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/power_up_effect.h"

namespace engine {

Sequence Kw_Jewel::OnHitEffect(JewelHit hit) {
    co_await seconds(hit.delay);
    if (game().IsGameManagerNull()) co_return;
    PlayResetAni();
    SetJewelPicVisiable(false);

    const PowerUpEffect::Firing fire = PowerUpEffect::of(powerUpType());
    co_await start(fire ? fire(*this, hit) : clearPlain(hit));
}

void Kw_Jewel::reportHit(const JewelHit& hit, bool neighbors, bool isEffectHit) {
    CellHit report;
    report.jewel = this;
    report.column = column;
    report.row = row;
    report.neighbors = neighbors;
    report.powerup = powerUp_;
    report.is_effect_hit = isEffectHit;
    report.skipNeighborPos = hit.skipNeighborPos;
    pushCellHit(report);
}

void Kw_Jewel::score() {
    game().HeaderScore_AddScore(GameEnumFunc::GetScoreByPowerUpType(powerUpType()), cellPosition(), false,
                                color, false);
}

Sequence Kw_Jewel::clearPlain(JewelHit hit) {
    if (hit.IsGameOnHit) reportHit(hit, true, hit.is_effect_hit);
    if (hit.ShowCrush && !isColorBomb() && !isDyeChanged && !isToghtering)
        AddShatterEffect({}, hit.is_effect_hit);
    if (IsLilipad) playSound("LilipadDestroySound");
    OnDestroyCallBack();
    co_await seconds(GetWaitDestoryTime());
    Collect();
    co_await seconds(0.1);
    const KwVector2Int cell = GetCurPos();
    DestroyJewel();
    if (isSewageTank || isMysterBox || IsFruit) DestoryCallBack(cell.x, cell.y);
}

// Of a lily pad, tank, box or falling obstacle.
Sequence Kw_Jewel::ProcessLastHit(JewelHit hit) {
    if (hitPoints_ < 1) co_return;
    if (isSewageTank) playSound("sewageTankDieSound");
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
    if (!askLevel(&Level::IsFruitDropLayer, column, row) || IsLocked() ||
        askLevel(&Level::HaveTeleporterEntrance, column, row))
        return false;
    push("EVENT_ON_BANANA_DROP", &object());
    IsDestroyed = true;
    JewelHit hit;
    hit.target = this;
    hit.delay = EleMoveParams().togetherWaitTime + 0.1f;
    hit.IsGameOnHit = false;
    start(OnHitEffect(hit));
    return true;
}

}  // namespace engine
