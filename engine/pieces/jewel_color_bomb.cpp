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
#include "platform/base/random.h"

namespace engine {

namespace {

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

}  // namespace

Sequence Kw_Jewel::fireColorBomb(JewelHit hit) {
    object().setPosition(Vec3(object().position().xy(), -1));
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
    targetPowerUp = hit.is_effect_hit ? 0 : hit.powerup;
    targetList.clear();
    orbBars_.clear();
    if (!pair) {
        if (partner && partner->PowerUp() == hit.powerup) aimAt(*partner);
        co_await seconds(0.1);
        if (game().IsGameManagerNull()) co_return;
    }
    BusyCount noSwaps(&KwMapData::eventCountSkipJewelSwip);
    KwGameEffect::vibrate();

    if (pair) {
        co_await start(fireColorBombPair(partner, hit.IsLeavesSpread));
    } else {
        playSound("OrbExplosionStartSound");
        show(OrbBarEffect, true);
        if (hit.orbSelectColor.empty()) co_await seconds(0.3);
        co_await start(shootColor(colors[0], 0, hit.IsLeavesSpread));
        if (!colors[1].empty()) {
            co_await seconds(0.1);
            co_await start(shootColor(colors[1], targetList.size(), hit.IsLeavesSpread));
        }
        co_await seconds(0.25);
        stopSound("OrbExplosionStartSound");
        playSound("OrbExplosionEndSound");
        co_await seconds(0.25);
        if (targetPowerUp > 0) breakColorBomb();
        if (hit.IsGameOnHit) reportHit(hit, true, hit.is_effect_hit);
    }
    if (pair || targetPowerUp > 0) push("EVENT_ADD_TASKNUM", int(VavaraZodadaData::pairFired), 1);
    score();

    co_await start(clearTargets());
    noSwaps.release();
    if (!pair && targetPowerUp == 0) {
        co_await seconds(OrbDestroyEffectWait);
        breakColorBomb();
    }
    DestroyJewel(hit.dontDestory);
    for (const Ref<Object>& bar : orbBars_) hide(bar);
    for (const std::string& color : colors) queue("EVENT_JEWEL_DESTROY_COLORBALL", color);
}

void Kw_Jewel::breakColorBomb() {
    hide(OrbBarEffect);
    hide(Windwill);
    AddShatterEffect();
}

void Kw_Jewel::aimAt(Kw_Jewel& target) {
    target.setBeingAttackByWindmill(true);
    target.IsLanded = false;
    targetList.push_back(&target);
}

Kw_Jewel* Kw_Jewel::findTarget(std::string_view hitColor) const {
    const KwMapData& map = KwMapData::Instance();
    for (int c = 0; c < map.col; ++c)
        for (int r = 0; r < map.row; ++r) {
            Kw_Jewel* piece = askPieces(&PoolManager::GetJewelAtCoordination, c, r, true);
            if (piece && piece->color == hitColor && !piece->beingAttackByWindmill_ && !piece->IsDestroyed &&
                piece->inView() && !map.GetEleCoverBaseAtLocation(c, r))
                return piece;
        }
    return nullptr;
}

// One shot after another, at the targets from `next` on and then at all pieces of the colour, also at those
// that arrive meanwhile.
Sequence Kw_Jewel::shootColor(std::string hitColor, size_t next, bool IsLeavesSpread) {
    for (;; ++next) {
        if (next == targetList.size()) {
            Kw_Jewel* found = findTarget(hitColor);
            if (!found) co_return;
            aimAt(*found);
        }
        Kw_Jewel* target = targetList[next].get();
        if (!target || target->IsDestroyed) continue;
        if (Object* bar = EngineAssetManager::Instance().GetGameObject("orbEffect", true)) {
            orbBars_.push_back(bar);
            bar->setPosition(object().position());
            auto* control = bar->get<Kw_BarEffectOrb2Control>();
            control->TargetJewel = target;
            bar->setActive(true);
            control->setBarColor();
        }
        playSound("OrbExplosionBeamSound", SoundWay::repeat);
        KwGameEffect::vibrate();
        co_await seconds(0.1);

        target = targetList[next].get();
        if (!target || target->IsDestroyed) continue;
        if (canBeGiven(targetPowerUp) && target->PowerUp() == 0) start(givePowerUp(next, IsLeavesSpread));
        target->PlayAni("JewelOrbShake_A");
        target->orbShooting = target->powerUpType() == Kind::BOMB;
        game().GM_LeavesSpread(IsLeavesSpread, target->column, target->row, target->IsLilipad);
    }
}

// A piece that takes the place of the target is one from then on.
Sequence Kw_Jewel::givePowerUp(size_t slot, bool IsLeavesSpread) {
    co_await seconds(0.23);
    Kw_Jewel* target = targetList[slot].get();
    if (!target || target->IsDestroyed) co_return;
    PowerUpMaking how;
    how.IsLeavesSpread = IsLeavesSpread;
    how.collect = how.spawn = true;
    if (Kw_Jewel* made = target->SetPowerUp(targetPowerUp, Random::shared().range(0, 2) == 0, how)) {
        made->setBeingAttackByWindmill(true);
        targetList[slot] = made;
        target = made;
    }
    target->PlayAni("JewelOrbShake_A");
}

Sequence Kw_Jewel::clearTargets() {
    const float pause = Engine::Instance().engineConfig.Get("BounceWaitTime") * pauseAfter(targetPowerUp);
    const auto clone = std::make_shared<Missileinfo>();
    clone->type = GameEnum::missileType::CLONE;
    JewelHit hit;
    hit.IsOrbShooting = true;
    hit.missileinfo = clone;
    for (size_t i = 0; i < targetList.size(); ++i) {
        Kw_Jewel* target = targetList[i].get();
        if (!target || target->IsDestroyed) continue;
        target->setBeingAttackByWindmill(false);
        target->orbShooting = false;
        target->OnHit(hit);
        if (pause > 0) co_await seconds(pause);
    }
}

Sequence Kw_Jewel::fireColorBombPair(LifeRef<Kw_Jewel> partner, bool IsLeavesSpread) {
    const float time = Engine::Instance().engineConfig.Get("JewelForwardOrbShakeTime");
    const bool super = GameManager::current->SuperWIND_MILL;
    BusyCount noFalls(&KwMapData::eventCountSkipJewelUpdate);
    showPairPreview(*partner, super ? "SuperOrbOrbShakePrefab" : "orbOrbShakePrefab",
                    super ? "" : "JewelForwardOrbShake_A", super ? "" : "JewelForwardOrbShake2_A");
    shakeScreen(true, 0.8f);
    playSound("OrbOrbExplosionSound");
    for (int i = 0; i < 6; ++i) {
        KwGameEffect::vibrate();
        co_await seconds(time / 6);
    }
    KwGameEffect::vibrate();
    co_await start(hitWholeBoard(partner, IsLeavesSpread));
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
        co_await start(hitWholeBoard(partner, IsLeavesSpread));
        push("EVENT_SET_SHAKE_ORB_WAITTIMEBOO", false);
    }
    co_await seconds(0.2);
    if (partner) partner->DestroyJewel();
}

// A gentle shake while the two gather force, then a strong one; or the other way round.
void Kw_Jewel::shakeScreen(bool growing, float longer) {
    struct Shaking {
        float time;
        int swings;
        float strength;
    };
    const Shaking gentle{1.2f + longer, 30, 0.04f}, strong{1, 15, 0.5f};
    const Shaking& one = growing ? gentle : strong;
    const Shaking& two = growing ? strong : gentle;
    push("EVENT_SHAKE_BYJOLTIXEFFECT2", one.time, one.swings, one.strength, one.strength, two.time,
         two.swings, two.strength, two.strength);
}

// The two pieces gather force, side by side or one above the other, and all others tremble.
Object* Kw_Jewel::showPairPreview(Kw_Jewel& partner, std::string_view key, std::string_view clip,
                                  std::string_view uprightClip) {
    Object* effect = EngineAssetManager::Instance().GetGameObject(key, true);
    if (effect) {
        hide(Windwill);
        hide(partner.Windwill);
        effect->setPosition(object().position());
        effect->setActive(true);
        const std::string_view played = column == partner.column ? uprightClip : clip;
        if (auto* player = effect->get<ClipPlayer>(); player && !played.empty()) player->play(played);
    }
    const KwMapData& map = KwMapData::Instance();
    for (int c = 0; c < map.col; ++c)
        for (int r = map.bottom; r <= map.top; ++r) {
            Kw_Jewel* piece = askPieces(&PoolManager::GetJewelAtLocationInView, c, r);
            if (!piece || piece->powerUpType() == Kind::WIND_MILL || piece->powerUpType() == Kind::DYE)
                continue;
            piece->IsLanded = false;  // no match takes it meanwhile
            if (!piece->IsLocked()) piece->PlayAni("JewelShake_A");
        }
    return effect;
}

}  // namespace engine
