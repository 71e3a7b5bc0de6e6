#include "engine/pieces/power_up_pairs.h"

#include "engine/board/busy_count.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/play_sound.h"
#include "engine/level/game_manager.h"
#include "engine/level/kw_game_effect.h"
#include "engine/level/piece_previews.h"
#include "engine/pieces/cell_locks.h"
#include "engine/pieces/jewel_shorthands.h"
#include "platform/base/log.h"

namespace engine {

bool standOnLeaves(const Kw_Jewel& jewel, const Kw_Jewel& target) {
    return game().Level_GetLeavesSpreadAtLocation(jewel.column, jewel.row) ||
           game().Level_GetLeavesSpreadAtLocation(target.column, target.row);
}

namespace {

using GameEnum::missileType;

constexpr double missilePause = 0.2;

GameManager& controller() { return *GameManager::current; }

void hidePowerUp(const Kw_Jewel& piece) {
    for (const Ref<Object>& part :
         {piece.Gold, piece.HorizontalSilver, piece.VerticalSilver, piece.missile, piece.flyTNT})
        hide(part);
}

std::shared_ptr<const Missileinfo> load(missileType type, const Kw_Jewel& from, bool horizontal = false) {
    return std::make_shared<Missileinfo>(Missileinfo{type, from.color, horizontal});
}

JewelHit shot(const LifeRef<Kw_Jewel>& partner, bool leaves) {
    JewelHit hit;
    hit.target = partner;
    hit.IsLeavesSpread = leaves;
    return hit;
}

// The cell of `piece` as seen from the other: -1, 0 or 1 to each side.
KwVector2Int wayTo(const Kw_Jewel& from, const Kw_Jewel& to) { return to.GetCurPos() - from.GetCurPos(); }

// The two circle one another; the answer lives until they have merged.
LifeRef<Object> showMerging(Kw_Jewel& piece, KwVector2Int way, const Kw_JewelForwardShakeControl::Side& own,
                            const Kw_JewelForwardShakeControl::Side& other) {
    Object* effect = EngineAssetManager::Instance().GetGameObject("powerupJewelCompose", true);
    if (!effect) return nullptr;
    effect->setPosition(piece.object().position());
    effect->setActive(true);
    const bool otherFirst = way.x < 0 || way.y < 0;  // the sides stand from left to right and from below
    if (auto* sides = effect->get<Kw_JewelForwardShakeControl>())
        otherFirst ? sides->Init(other, own) : sides->Init(own, other);
    const char clip = way.x < 0 ? '1' : way.x > 0 ? '3' : way.y < 0 ? '2' : '4';
    if (auto* player = effect->get<ClipPlayer>()) player->play(concat("JewelForwardShake_circling", clip));
    playSound("SpecComposeSound");
    return effect;
}

auto untilGone(LifeRef<Object> effect) {
    return until([effect] { return !effect; });
}

// A rocket takes the other power-up on board.
void showLoading(const Kw_Jewel& piece, KwVector2Int way) {
    Object* effect = EngineAssetManager::Instance().GetGameObject("rocketWithPowerupsEffectPrefab", true);
    if (!effect) return;
    effect->setPosition(piece.object().position() + Vec3(float(way.x) * 0.5f, float(way.y) * 0.5f));
    effect->setActive(true);
}

// --- lines, bombs and colour bombs ---

Sequence SwipTwoLine(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
    controller().OnValidSwipe();
    const bool leaves = standOnLeaves(*jewel, *target), horizontal = jewel->Horizontal;
    const KwVector2Int center = target->GetCurPos();
    target->Horizontal = !horizontal;
    target->OnHit(shot(jewel, leaves));
    jewel->setPowerUp(0);
    hidePowerUp(*jewel);
    LineEffectControl* beam =
        KwGameEffect::AddSilverBeams({float(center.x), float(center.y)}, horizontal, false);
    controller().start(controller().LineExplosion(jewel, center, beam, horizontal, leaves));
    // One of the lines clears the swiped piece, which must not fall out of its way before.
    co_await until([jewel, target] { return !jewel || jewel->IsDestroyed || !target; });
}

Sequence SwipTwoBomb(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
    controller().OnValidSwipe();
    const bool leaves = standOnLeaves(*jewel, *target);
    const KwVector2Int from = jewel->GetCurPos(), center = target->GetCurPos();
    hidePowerUp(*target);
    jewel->SetCoordinate(center.x, center.y);
    // The other one keeps the cell that became free until the blast reaches it.
    target->SetCoordinate(from.x, from.y);
    target->object().setPosition({float(from.x), float(from.y)});
    target->setPowerUp(0);
    jewel->setPowerUp(int(Kind::COMBIN_BOMB));
    jewel->OnHit(shot(nullptr, leaves));
    co_await until([jewel, target] { return !jewel || !target; });
}

Sequence SwipTwoWindmill(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
    controller().OnValidSwipe();
    JewelHit hit = shot(jewel, standOnLeaves(*jewel, *target));
    hit.powerup = jewel->PowerUp();
    hit.orbSelectColor = jewel->color;
    jewel->IsDestroyed = true;  // the other one shoots for both
    target->OnHit(hit);
    co_return;
}

// Three rows and then three columns are swept.
Sequence SwipBoomAndLine(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
    const bool leaves = standOnLeaves(*jewel, *target);
    const BusyFlag effectTime(&KwMapData::IsEffectBombTime);
    const KwVector2Int center = target->GetCurPos();
    const Kw_JewelForwardShakeControl::Side own{target->powerUpType(), target->color, target->Horizontal};
    const Kw_JewelForwardShakeControl::Side other{jewel->powerUpType(), jewel->color, jewel->Horizontal};
    const KwVector2Int way = wayTo(*target, *jewel);
    jewel->IsDestroyed = target->IsDestroyed = true;  // nothing else may clear them
    for (const LifeRef<Kw_Jewel>& piece : {target, jewel}) {
        piece->SetPowerUp(0, piece->Horizontal);
        piece->showCollectMissionEffect = false;
        piece->SetJewelPicVisiable(false);
        CellHit hit;
        hit.column = piece->column;
        hit.row = piece->row;
        hit.IsLeavesSpread = leaves;
        controller().OnHit(hit);
    }
    const LifeRef<Object> merging = showMerging(*target, way, own, other);
    KwGameEffect::vibrate(4);
    co_await untilGone(merging);

    if (Object* blast = EngineAssetManager::Instance().GetGameObject("BombExplosion_baozha", true)) {
        blast->setPosition(target->object().position());
        blast->setActive(true);
    }
    controller().OnValidSwipe();
    SequenceHandle last;
    for (const bool horizontal : {true, false}) {
        const float time = 0.3f;
        const int swings = 20;
        push("EVENT_SHAKE_BY_JOLTIXEFFECT", time, swings, true);
        for (const int side : {0, -1, 1}) {
            const KwVector2Int cell = center + (horizontal ? KwVector2Int{0, side} : KwVector2Int{side, 0});
            if (!KwMapData::Instance().onBoard(cell.x, cell.y)) continue;
            LineEffectControl* beam =
                KwGameEffect::AddSilverBeams({float(cell.x), float(cell.y)}, horizontal, side == 0);
            last = controller().start(controller().LineExplosion(nullptr, cell, beam, horizontal, leaves));
        }
        if (horizontal) co_await seconds(0.1);
    }
    co_await last;
    for (const LifeRef<Kw_Jewel>& piece : {jewel, target})
        if (piece) piece->DestroySelf();
}

// --- missiles ---

Sequence SwipTwoMissile(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
    const KwVector2Int from = jewel->GetCurPos(), center = target->GetCurPos();
    const CellLocks lock({&from, 1});
    controller().OnValidSwipe();
    showLoading(*target, {});
    const bool leaves = standOnLeaves(*jewel, *target);
    jewel->missileCount = 2;
    jewel->SetCoordinate(center.x, center.y);
    jewel->OnHit(shot(target, leaves));
    co_await seconds(missilePause);
    if (!target) co_return;  // something else has fired it
    JewelHit second = shot(jewel, leaves);
    second.usePos = true;
    second.missileinfo = load(missileType::CLONE, *target);
    target->OnHit(second);
}

// The missile flies with the other power-up on board.
Sequence loadMissile(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target, missileType type) {
    const KwVector2Int from = jewel->GetCurPos(), center = target->GetCurPos();
    const CellLocks lock({&from, 1});
    controller().OnValidSwipe();
    hidePowerUp(*jewel);
    hidePowerUp(*target);
    showLoading(*target, {});
    const bool leaves = standOnLeaves(*jewel, *target);
    const bool swiped = jewel->powerUpType() == Kind::MISSILE;
    Kw_Jewel& missile = swiped ? *jewel : *target;
    Kw_Jewel& other = swiped ? *target : *jewel;
    if (swiped) missile.SetCoordinate(center.x, center.y);
    JewelHit hit = shot(&other, leaves);
    hit.missileinfo = load(type, missile, other.Horizontal);
    missile.OnHit(hit);
    other.DestroySelf();
    co_await seconds(missilePause);
}
Sequence SwipLineAndMissile(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
    return loadMissile(jewel, target, missileType::LINE);
}
Sequence SwipBoomAndMissile(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
    return loadMissile(jewel, target, missileType::BOOM);
}

// --- flying dynamite; the two have changed places ---

SequenceHandle startMerging(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
    struct Merge {
        static Sequence run(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
            controller().OnValidSwipe();
            const KwVector2Int way = wayTo(*jewel, *target);
            const LifeRef<Object> merging =
                showMerging(*jewel, way, {jewel->powerUpType(), jewel->color, jewel->Horizontal},
                            {target->powerUpType(), target->color, target->Horizontal});
            hidePowerUp(*jewel);
            hidePowerUp(*target);
            jewel->IsDestroyed = target->IsDestroyed = true;  // nothing else may clear them meanwhile
            co_await untilGone(merging);
            jewel->IsDestroyed = target->IsDestroyed = false;
            showLoading(*jewel, way);
        }
    };
    return controller().start(Merge::run(jewel, target));
}

Sequence loadFlyTNT(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target, missileType type) {
    const SequenceHandle merging = startMerging(jewel, target);
    co_await merging;
    const bool swiped = jewel->powerUpType() == Kind::FLYTNT;
    Kw_Jewel& tnt = swiped ? *jewel : *target;
    Kw_Jewel& other = swiped ? *target : *jewel;
    JewelHit hit = shot(&other, standOnLeaves(tnt, other));
    hit.missileinfo = load(type, other);
    tnt.OnHit(hit);
    other.DestroySelf();
}
Sequence SwipFlyTNTAndLine(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
    return loadFlyTNT(jewel, target, missileType::FLYTNT_LINE);
}
Sequence SwipBoomAndFlyTNT(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
    return loadFlyTNT(jewel, target, missileType::FLYTNT_BOOM);
}

Sequence SwipFlyTNTAndFlyTNT(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
    const SequenceHandle merging = startMerging(jewel, target);
    co_await merging;
    jewel->flyTntCount = 2;
    const bool leaves = standOnLeaves(*jewel, *target);
    jewel->OnHit(shot(target, leaves));
    co_await seconds(missilePause);
    if (!target) co_return;  // something else has fired it
    JewelHit second = shot(jewel, leaves);
    second.usePos = true;
    target->OnHit(second);
}

Sequence SwipFlyTNTAndMissile(LifeRef<Kw_Jewel> jewel, LifeRef<Kw_Jewel> target) {
    const SequenceHandle merging = startMerging(jewel, target);
    co_await merging;
    const bool leaves = standOnLeaves(*jewel, *target);
    const bool swiped = jewel->powerUpType() == Kind::MISSILE;
    const LifeRef<Kw_Jewel> missile = swiped ? jewel : target, tnt = swiped ? target : jewel;
    missile->missileCount = 2;
    for (const auto& [piece, partner] : {std::pair(missile, tnt), std::pair(tnt, missile)}) {
        JewelHit hit = shot(partner, leaves);
        hit.usePos = true;
        piece->OnHit(hit);
    }
}

using enum PowerUpPair::Before;
constexpr PowerUpPair pairs[] = {
    {Kind::LINE, Kind::LINE, meet, SwipTwoLine},
    {Kind::MISSILE, Kind::MISSILE, meet, SwipTwoMissile},
    {Kind::LINE, Kind::MISSILE, meet, SwipLineAndMissile},
    {Kind::BOMB, Kind::MISSILE, meet, SwipBoomAndMissile},
    {Kind::LINE, Kind::BOMB, stay, SwipBoomAndLine},
    {Kind::BOMB, Kind::BOMB, meet, SwipTwoBomb},
    {Kind::WIND_MILL, Kind::WIND_MILL, meet, SwipTwoWindmill},
    {Kind::FLYTNT, Kind::LINE, exchange, SwipFlyTNTAndLine},
    {Kind::FLYTNT, Kind::FLYTNT, exchange, SwipFlyTNTAndFlyTNT},
    {Kind::FLYTNT, Kind::BOMB, exchange, SwipBoomAndFlyTNT},
    {Kind::FLYTNT, Kind::MISSILE, exchange, SwipFlyTNTAndMissile},
};

}  // namespace

const PowerUpPair* findPowerUpPair(const Kw_Jewel& jewel, const Kw_Jewel& target) {
    const Kind a = jewel.powerUpType(), b = target.powerUpType();
    for (const PowerUpPair& pair : pairs)
        if ((pair.one == a && pair.other == b) || (pair.one == b && pair.other == a)) return &pair;
    return nullptr;
}

}  // namespace engine
