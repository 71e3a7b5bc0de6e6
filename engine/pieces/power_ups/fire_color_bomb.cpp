// The colour bomb: it shoots at every piece of a colour, perhaps turning each into a power-up, and then
// clears them all. Two of them together clear the whole board.
#include "engine/board/ask_board.h"
#include "engine/board/busy_count.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/engine_config.h"
#include "engine/core/play_sound.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/kw_game_effect.h"
#include "engine/level/orb_bar.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/power_up_effect.h"
#include "engine/pieces/power_ups/whole_board.h"
#include "platform/base/random.h"

namespace engine {

namespace {

using Bars = std::vector<Ref<Object>>;  // the lightning to its targets

bool canBeGiven(int kind) { return kind > 0 && kind != int(Kind::POW) && kind != int(Kind::DARTS); }

// Shares of the pause from one gift to the next, when they go off.
float pauseAfter(int kind) {
    switch (Kind(kind)) {
        case Kind::NONE:
        case Kind::POW:
            return 0;
        case Kind::MISSILE:
            return 0.333f;
        case Kind::LINE:
            return 0.666f;
        default:
            return 1;
    }
}

void breakColorBomb(Kw_Jewel& bomb) {
    hide(bomb.OrbBarEffect);
    hide(bomb.Windwill);
    bomb.AddShatterEffect();
}

void aimAt(Kw_Jewel& bomb, Kw_Jewel& target) {
    target.setBeingAttackByWindmill(true);
    target.IsLanded = false;
    bomb.targetList.push_back(&target);
}

Kw_Jewel* findTarget(std::string_view hitColor) {
    const KwMapData& map = KwMapData::Instance();
    for (int c = 0; c < map.col; ++c)
        for (int r = 0; r < map.row; ++r) {
            Kw_Jewel* piece = askPieces(&PoolManager::GetJewelAtCoordination, c, r, true);
            if (piece && piece->color == hitColor && !piece->beingAttackByWindmill() && !piece->IsDestroyed &&
                piece->inView() && !map.GetEleCoverBaseAtLocation(c, r))
                return piece;
        }
    return nullptr;
}

// A piece that takes the place of the target is one from then on.
Sequence givePowerUp(Kw_Jewel& bomb, size_t slot, bool IsLeavesSpread) {
    co_await seconds(0.23);
    Kw_Jewel* target = bomb.targetList[slot].get();
    if (!target || target->IsDestroyed) co_return;
    PowerUpMaking how;
    how.IsLeavesSpread = IsLeavesSpread;
    how.collect = how.spawn = true;
    if (Kw_Jewel* made = target->SetPowerUp(bomb.targetPowerUp, Random::shared().range(0, 2) == 0, how)) {
        made->setBeingAttackByWindmill(true);
        bomb.targetList[slot] = made;
        target = made;
    }
    target->PlayAni("JewelOrbShake_A");
}

// One shot after another, at the targets from `next` on and then at all pieces of the colour, also at those
// that arrive meanwhile.
Sequence shootColor(Kw_Jewel& bomb, std::shared_ptr<Bars> bars, std::string hitColor, size_t next,
                    bool IsLeavesSpread) {
    for (;; ++next) {
        if (next == bomb.targetList.size()) {
            Kw_Jewel* found = findTarget(hitColor);
            if (!found) co_return;
            aimAt(bomb, *found);
        }
        Kw_Jewel* target = bomb.targetList[next].get();
        if (!target || target->IsDestroyed) continue;
        if (Object* bar = EngineAssetManager::Instance().GetGameObject("orbEffect", true)) {
            bars->push_back(bar);
            bar->setPosition(bomb.object().position());
            auto* control = bar->get<Kw_BarEffectOrb2Control>();
            control->TargetJewel = target;
            bar->setActive(true);
            control->setBarColor();
        }
        playSound("OrbExplosionBeamSound", SoundWay::repeat);
        KwGameEffect::vibrate();
        co_await seconds(0.1);

        target = bomb.targetList[next].get();
        if (!target || target->IsDestroyed) continue;
        if (canBeGiven(bomb.targetPowerUp) && target->PowerUp() == 0)
            bomb.start(givePowerUp(bomb, next, IsLeavesSpread));
        target->PlayAni("JewelOrbShake_A");
        target->orbShooting = target->powerUpType() == Kind::BOMB;
        game().GM_LeavesSpread(IsLeavesSpread, target->column, target->row, target->IsLilipad);
    }
}

Sequence clearTargets(Kw_Jewel& bomb) {
    const float pause =
        Engine::Instance().engineConfig.Get("BounceWaitTime") * pauseAfter(bomb.targetPowerUp);
    const auto clone = std::make_shared<Missileinfo>();
    clone->type = GameEnum::missileType::CLONE;
    JewelHit hit;
    hit.IsOrbShooting = true;
    hit.missileinfo = clone;
    for (size_t i = 0; i < bomb.targetList.size(); ++i) {
        Kw_Jewel* target = bomb.targetList[i].get();
        if (!target || target->IsDestroyed) continue;
        target->setBeingAttackByWindmill(false);
        target->orbShooting = false;
        target->OnHit(hit);
        if (pause > 0) co_await seconds(pause);
    }
}

Sequence fireColorBombPair(Kw_Jewel& bomb, LifeRef<Kw_Jewel> partner, bool IsLeavesSpread) {
    const float time = Engine::Instance().engineConfig.Get("JewelForwardOrbShakeTime");
    const bool super = GameManager::current->SuperWIND_MILL;
    BusyCount noFalls(&KwMapData::eventCountSkipJewelUpdate);
    showPairPreview(bomb, *partner, super ? "SuperOrbOrbShakePrefab" : "orbOrbShakePrefab",
                    super ? "" : "JewelForwardOrbShake_A", super ? "" : "JewelForwardOrbShake2_A");
    shakeScreen(true, 0.8f);
    playSound("OrbOrbExplosionSound");
    for (int i = 0; i < 6; ++i) {
        KwGameEffect::vibrate();
        co_await seconds(time / 6);
    }
    KwGameEffect::vibrate();
    co_await bomb.start(hitWholeBoard(bomb, partner, IsLeavesSpread));
    push("EVENT_SET_SHAKE_ORB_WAITTIMEBOO", false);
    if (super) {
        noFalls.release();
        for (int i = 0; i < 5; ++i) {
            KwGameEffect::vibrate();
            co_await seconds(0.25);
        }
        KwGameEffect::vibrate();
        noFalls = BusyCount(&KwMapData::eventCountSkipJewelUpdate);
        shakeScreen(false, 0);
        co_await bomb.start(hitWholeBoard(bomb, partner, IsLeavesSpread));
        push("EVENT_SET_SHAKE_ORB_WAITTIMEBOO", false);
    }
    co_await seconds(0.2);
    if (partner) partner->DestroyJewel();
}

Sequence fireColorBomb(Kw_Jewel& bomb, JewelHit hit) {
    bomb.object().setPosition(Vec3(bomb.object().position().xy(), -1));
    GameManager& controller = *GameManager::current;
    Kw_Jewel* const partner = hit.target.get();
    const bool pair = partner && hit.orbSelectColor == "orb";
    const bool chosen =
        !hit.orbSelectColor.empty() && hit.orbSelectColor != "powerup" && hit.orbSelectColor != "orb";
    std::string colors[2];
    if (!pair) {
        colors[0] = chosen ? hit.orbSelectColor : std::string(controller.GetMostJewelColorAvoidRepetition());
        if (controller.SuperWIND_MILL) colors[1] = controller.GetMostJewelColorAvoidRepetition();
    }
    bomb.targetPowerUp = hit.is_effect_hit ? 0 : hit.powerup;
    bomb.targetList.clear();
    const auto bars = std::make_shared<Bars>();
    if (!pair) {
        if (partner && partner->PowerUp() == hit.powerup) aimAt(bomb, *partner);
        co_await seconds(0.1);
        if (game().IsGameManagerNull()) co_return;
    }
    BusyCount noSwaps(&KwMapData::eventCountSkipJewelSwip);
    KwGameEffect::vibrate();

    if (pair) {
        co_await bomb.start(fireColorBombPair(bomb, partner, hit.IsLeavesSpread));
    } else {
        playSound("OrbExplosionStartSound");
        show(bomb.OrbBarEffect, true);
        if (hit.orbSelectColor.empty()) co_await seconds(0.3);
        co_await bomb.start(shootColor(bomb, bars, colors[0], 0, hit.IsLeavesSpread));
        if (!colors[1].empty()) {
            co_await seconds(0.1);
            co_await bomb.start(
                shootColor(bomb, bars, colors[1], bomb.targetList.size(), hit.IsLeavesSpread));
        }
        co_await seconds(0.25);
        stopSound("OrbExplosionStartSound");
        playSound("OrbExplosionEndSound");
        co_await seconds(0.25);
        if (bomb.targetPowerUp > 0) breakColorBomb(bomb);
        if (hit.IsGameOnHit) bomb.reportHit(hit, true, hit.is_effect_hit);
    }
    if (pair || bomb.targetPowerUp > 0) push("EVENT_ADD_TASKNUM", int(VavaraZodadaData::pairFired), 1);
    bomb.score();

    co_await bomb.start(clearTargets(bomb));
    noSwaps.release();
    if (!pair && bomb.targetPowerUp == 0) {
        co_await seconds(breakTime);
        breakColorBomb(bomb);
    }
    bomb.DestroyJewel(hit.dontDestory);
    for (const Ref<Object>& bar : *bars) hide(bar);
    for (const std::string& color : colors) queue("EVENT_JEWEL_DESTROY_COLORBALL", color);
}

const PowerUpEffect colorBomb(Kind::WIND_MILL, fireColorBomb);

}  // namespace

}  // namespace engine
