#include "engine/pieces/power_up_pairs.h"

#include "engine/board/busy_count.h"
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/play_sound.h"
#include "engine/core/vibration.h"
#include "engine/level/board_effects.h"
#include "engine/level/camera_shake.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/effects.h"
#include "engine/level/parts/hits.h"
#include "engine/level/parts/swaps.h"
#include "engine/level/piece_previews.h"
#include "engine/pieces/cell_locks.h"
#include "engine/pieces/claim.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/rules/power_up_partners.h"
#include "platform/base/log.h"

namespace engine {

bool standOnLeaves(const Jewel& jewel, const Jewel& target) {
    return LevelGame::current().hasLeavesAt(jewel.column, jewel.row) ||
           LevelGame::current().hasLeavesAt(target.column, target.row);
}

namespace {

using GameEnum::MissileType;

constexpr double missilePause = 0.2;

LevelController& controller() { return *LevelController::current; }

MissileInfo load(MissileType type, const Jewel& from, bool horizontal = false) {
    return {type, from.color, horizontal};
}

JewelHit shot(const LifeRef<Jewel>& partner, bool leaves) {
    JewelHit hit;
    hit.target = partner;
    hit.spreadsLeaves = leaves;
    return hit;
}

// The cell of `piece` as seen from the other: -1, 0 or 1 to each side.
Cell wayTo(const Jewel& from, const Jewel& to) { return to.currentCell() - from.currentCell(); }

// The two circle one another; the answer lives until they have merged.
LifeRef<Object> showMerging(Jewel& piece, Cell way, const CirclingPowerUps::Side& own,
                            const CirclingPowerUps::Side& other) {
    Object* effect = AssetPool::instance().take("powerupJewelCompose", true);
    if (!effect) return nullptr;
    effect->setPosition(piece.object().position());
    effect->setActive(true);
    const bool otherFirst = way.x < 0 || way.y < 0;  // the sides stand from left to right and from below
    if (auto* sides = effect->get<CirclingPowerUps>())
        otherFirst ? sides->init(other, own) : sides->init(own, other);
    const char clip = way.x < 0 ? '1' : way.x > 0 ? '3' : way.y < 0 ? '2' : '4';
    if (auto* player = effect->get<ClipPlayer>()) player->play(concat("JewelForwardShake_circling", clip));
    playSound("SpecComposeSound");
    return effect;
}

auto untilGone(LifeRef<Object> effect) {
    return until([effect] { return !effect; });
}

// A rocket takes the other power-up on board.
void showLoading(const Jewel& piece, Cell way) {
    Object* effect = AssetPool::instance().take("rocketWithPowerupsEffectPrefab", true);
    if (!effect) return;
    effect->setPosition(piece.object().position() + Vec3(float(way.x) * 0.5f, float(way.y) * 0.5f));
    effect->setActive(true);
}

// --- lines, bombs and colour bombs ---

Sequence combineTwoLines(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    controller().swaps.countMove();
    const bool leaves = standOnLeaves(*jewel, *target), horizontal = jewel->isHorizontal;
    const Cell center = target->currentCell();
    target->isHorizontal = !horizontal;
    target->onHit(shot(jewel, leaves));
    jewel->setPowerUpKind(Kind::none);
    jewel->look.hidePowerUp();
    LineBeam* beam = BoardEffects::addLineBeams({float(center.x), float(center.y)}, horizontal, false);
    controller().start(controller().effects.lineExplosion(jewel, center, beam, horizontal, leaves));
    // One of the lines clears the swiped piece, which must not fall out of its way before.
    co_await until([jewel, target] { return !jewel || jewel->claims.clearing || !target; });
}

Sequence combineTwoBombs(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    controller().swaps.countMove();
    const bool leaves = standOnLeaves(*jewel, *target);
    const Cell from = jewel->currentCell(), center = target->currentCell();
    target->look.hidePowerUp();
    jewel->setCell(center.x, center.y);
    // The other one keeps the cell that became free until the blast reaches it.
    target->setCell(from.x, from.y);
    target->object().setPosition({float(from.x), float(from.y)});
    target->setPowerUpKind(Kind::none);
    jewel->setPowerUpKind(Kind::combinedBomb);
    jewel->onHit(shot(nullptr, leaves));
    co_await until([jewel, target] { return !jewel || !target; });
}

Sequence combineTwoColorBombs(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    controller().swaps.countMove();
    JewelHit hit = shot(jewel, standOnLeaves(*jewel, *target));
    hit.powerUp = jewel->powerUp();
    hit.partnerColor = jewel->color;
    jewel->claims.clearing = true;  // the other one shoots for both
    target->onHit(hit);
    co_return;
}

// Three rows and then three columns.
Sequence sweepCross(Cell center, bool leaves) {
    SequenceHandle last;
    for (const bool horizontal : {true, false}) {
        CameraShake::blast({.seconds = 0.3f}, true);
        for (const int side : {0, -1, 1}) {
            const Cell cell = center + (horizontal ? Cell{0, side} : Cell{side, 0});
            if (!liveBoard().onBoard(cell.x, cell.y)) continue;
            LineBeam* beam =
                BoardEffects::addLineBeams({float(cell.x), float(cell.y)}, horizontal, side == 0);
            last = controller().start(
                controller().effects.lineExplosion(nullptr, cell, beam, horizontal, leaves));
        }
        if (horizontal) co_await seconds(0.1);
    }
    co_await last;
}

// The two merge and sweep a broad cross.
Sequence combineBombAndLine(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    const bool leaves = standOnLeaves(*jewel, *target);
    const BusyCount goesOff(&Holds::pairs);
    const Cell center = target->currentCell();
    const CirclingPowerUps::Side own{target->powerUp(), target->color, target->isHorizontal};
    const CirclingPowerUps::Side other{jewel->powerUp(), jewel->color, jewel->isHorizontal};
    const Cell way = wayTo(*target, *jewel);
    const Claim claims[] = {{*jewel, &JewelClaims::clearing}, {*target, &JewelClaims::clearing}};
    for (const LifeRef<Jewel>& piece : {target, jewel}) {
        piece->setPowerUp(Kind::none, piece->isHorizontal);
        piece->takeForMission();  // it is none of the collected ones
        piece->look.showPicture(false);
        CellHit hit;
        hit.column = piece->column;
        hit.row = piece->row;
        hit.spreadsLeaves = leaves;
        controller().hits.hitCell(hit);
    }
    const LifeRef<Object> merging = showMerging(*target, way, own, other);
    vibrate(4);
    co_await untilGone(merging);

    if (Object* blast = AssetPool::instance().take("BombExplosion_baozha", true)) {
        blast->setPosition(target->object().position());
        blast->setActive(true);
    }
    playSound("goldExplosionSound", SoundWay::repeat);
    controller().swaps.countMove();
    co_await controller().start(sweepCross(center, leaves));
    for (const LifeRef<Jewel>& piece : {jewel, target})
        if (piece) piece->destroyJewel();
}

// Two of a kind: the one that was swiped fires twice, and the other one soon after it.
Sequence fireBoth(LifeRef<Jewel> jewel, LifeRef<Jewel> target, bool leaves,
                  std::optional<MissileInfo> secondLoad = {}) {
    JewelHit first = shot(target, leaves);
    first.shots = 2;
    jewel->onHit(first);
    co_await seconds(missilePause);
    if (!target) co_return;  // something else has fired it
    JewelHit second = shot(jewel, leaves);
    second.firesFromTarget = true;
    second.missileInfo = secondLoad;
    target->onHit(second);
}

// --- missiles ---

Sequence combineTwoMissiles(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    const Cell from = jewel->currentCell(), center = target->currentCell();
    const CellLocks lock({&from, 1});
    controller().swaps.countMove();
    showLoading(*target, {});
    const bool leaves = standOnLeaves(*jewel, *target);
    jewel->setCell(center.x, center.y);
    co_await controller().start(fireBoth(jewel, target, leaves, load(MissileType::clone, *target)));
}

// The missile flies with the other power-up on board.
Sequence loadMissile(LifeRef<Jewel> jewel, LifeRef<Jewel> target, MissileType type) {
    const Cell from = jewel->currentCell(), center = target->currentCell();
    const CellLocks lock({&from, 1});
    controller().swaps.countMove();
    jewel->look.hidePowerUp();
    target->look.hidePowerUp();
    showLoading(*target, {});
    const bool leaves = standOnLeaves(*jewel, *target);
    const bool swiped = jewel->powerUp() == Kind::missile;
    Jewel& missile = swiped ? *jewel : *target;
    Jewel& other = swiped ? *target : *jewel;
    if (swiped) missile.setCell(center.x, center.y);
    JewelHit hit = shot(&other, leaves);
    hit.missileInfo = load(type, missile, other.isHorizontal);
    missile.onHit(hit);
    other.destroyJewel();
    co_await seconds(missilePause);
}
Sequence combineLineAndMissile(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    return loadMissile(jewel, target, MissileType::line);
}
Sequence combineBombAndMissile(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    return loadMissile(jewel, target, MissileType::boom);
}

// --- flying dynamite; the two have changed places ---

SequenceHandle startMerging(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    struct Merge {
        static Sequence run(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
            controller().swaps.countMove();
            const Cell way = wayTo(*jewel, *target);
            const LifeRef<Object> merging =
                showMerging(*jewel, way, {jewel->powerUp(), jewel->color, jewel->isHorizontal},
                            {target->powerUp(), target->color, target->isHorizontal});
            jewel->look.hidePowerUp();
            target->look.hidePowerUp();
            {
                // Nothing else may clear them meanwhile.
                const Claim claims[] = {{*jewel, &JewelClaims::clearing}, {*target, &JewelClaims::clearing}};
                co_await untilGone(merging);
            }
            showLoading(*jewel, way);
        }
    };
    return controller().start(Merge::run(jewel, target));
}

Sequence loadFlyTNT(LifeRef<Jewel> jewel, LifeRef<Jewel> target, MissileType type) {
    const SequenceHandle merging = startMerging(jewel, target);
    co_await merging;
    const bool swiped = jewel->powerUp() == Kind::dynamite;
    Jewel& tnt = swiped ? *jewel : *target;
    Jewel& other = swiped ? *target : *jewel;
    JewelHit hit = shot(&other, standOnLeaves(tnt, other));
    hit.missileInfo = load(type, other);
    tnt.onHit(hit);
    other.destroyJewel();
}
Sequence combineFlyTntAndLine(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    return loadFlyTNT(jewel, target, MissileType::flyTntLine);
}
Sequence combineBombAndFlyTnt(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    return loadFlyTNT(jewel, target, MissileType::flyTntBoom);
}

Sequence combineTwoFlyTnts(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    const SequenceHandle merging = startMerging(jewel, target);
    co_await merging;
    co_await controller().start(fireBoth(jewel, target, standOnLeaves(*jewel, *target)));
}

Sequence combineFlyTntAndMissile(LifeRef<Jewel> jewel, LifeRef<Jewel> target) {
    const SequenceHandle merging = startMerging(jewel, target);
    co_await merging;
    const bool leaves = standOnLeaves(*jewel, *target);
    const bool swiped = jewel->powerUp() == Kind::missile;
    const LifeRef<Jewel> missile = swiped ? jewel : target, tnt = swiped ? target : jewel;
    for (const auto& [piece, partner] : {std::pair(missile, tnt), std::pair(tnt, missile)}) {
        JewelHit hit = shot(partner, leaves);
        hit.firesFromTarget = true;
        if (piece == missile) hit.shots = 2;
        piece->onHit(hit);
    }
}

using enum PowerUpPair::Before;
constexpr PowerUpPair pairs[] = {
    {Kind::line, Kind::line, meet, combineTwoLines},
    {Kind::missile, Kind::missile, meet, combineTwoMissiles},
    {Kind::line, Kind::missile, meet, combineLineAndMissile},
    {Kind::bomb, Kind::missile, meet, combineBombAndMissile},
    {Kind::line, Kind::bomb, stay, combineBombAndLine},
    {Kind::bomb, Kind::bomb, meet, combineTwoBombs},
    {Kind::colorBomb, Kind::colorBomb, meet, combineTwoColorBombs},
    {Kind::dynamite, Kind::line, exchange, combineFlyTntAndLine},
    {Kind::dynamite, Kind::dynamite, exchange, combineTwoFlyTnts},
    {Kind::dynamite, Kind::bomb, exchange, combineBombAndFlyTnt},
    {Kind::dynamite, Kind::missile, exchange, combineFlyTntAndMissile},
};

constexpr const PowerUpPair* findPair(Kind a, Kind b) {
    for (const PowerUpPair& pair : pairs)
        if ((pair.one == a && pair.other == b) || (pair.one == b && pair.other == a)) return &pair;
    return nullptr;
}

// What combines is offered as a move, and nothing else.
static_assert(std::ranges::all_of(enumMembers<Kind>, [](const auto& one) {
    return one.value == Kind::colorBomb || std::ranges::all_of(enumMembers<Kind>, [&](const auto& other) {
               const auto partners = partnersOf(one.value);
               const bool offered = std::ranges::find(partners, other.value) != partners.end();
               return offered == (findPair(one.value, other.value) != nullptr);
           });
}));

}  // namespace

const PowerUpPair* findPowerUpPair(const Jewel& jewel, const Jewel& target) {
    return findPair(jewel.powerUp(), target.powerUp());
}

}  // namespace engine
