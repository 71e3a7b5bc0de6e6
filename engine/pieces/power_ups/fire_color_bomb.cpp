// The colour bomb: it shoots at every piece of a colour, perhaps turning each into a power-up, and then
// clears them all. Two of them together clear the whole board.
#include "engine/board/ask_board.h"
#include "engine/board/busy_count.h"
#include "engine/core/asset_pool.h"
#include "engine/core/engine_config.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/player.h"
#include "engine/core/vibration.h"
#include "engine/level/board_effects.h"
#include "engine/level/level_controller.h"
#include "engine/level/orb_lightning.h"
#include "engine/level/tell_level.h"
#include "engine/pieces/jewel_shorthands.h"
#include "engine/pieces/power_ups/whole_board.h"
#include "platform/base/random.h"

namespace engine {

namespace {

using Bars = std::vector<Ref<Object>>;  // the lightning to its targets

bool canBeGiven(int kind) { return kind > 0 && !PowerUpKind::of(Kind(kind)).isMark; }

void breakColorBomb(Jewel& bomb) {
    hide(bomb.orbBarEffect);
    hide(bomb.windmill);
    bomb.addShatterEffect();
}

void aimAt(Jewel& bomb, Jewel& target) {
    target.setWindmillTarget(true);
    target.isLanded = false;
    bomb.targetList.push_back(&target);
}

Jewel* findTarget(PieceColor hitColor) {
    const BoardState& board = BoardState::instance();
    for (int c = 0; c < board.columns; ++c)
        for (int r = 0; r < board.rows; ++r) {
            Jewel* piece = askPieces(&JewelPool::jewelAt, c, r, true);
            if (piece && piece->color == hitColor && !piece->isWindmillTarget() && !piece->isDestroyed &&
                piece->inView() && !board.coverAt(c, r))
                return piece;
        }
    return nullptr;
}

// A piece that takes the place of the target is one from then on.
Sequence givePowerUp(Jewel& bomb, size_t slot, bool spreadsLeaves) {
    co_await seconds(0.23);
    Jewel* target = bomb.targetList[slot].get();
    if (!target || target->isDestroyed) co_return;
    PowerUpMaking how;
    how.spreadsLeaves = spreadsLeaves;
    how.collect = how.spawn = true;
    if (Jewel* made = target->setPowerUp(bomb.targetPowerUp, Random::shared().range(0, 2) == 0, how)) {
        made->setWindmillTarget(true);
        bomb.targetList[slot] = made;
        target = made;
    }
    target->playClip("JewelOrbShake_A");
}

// One shot after another, at the targets from `next` on and then at all pieces of the colour, also at those
// that arrive meanwhile.
Sequence shootColor(Jewel& bomb, std::shared_ptr<Bars> bars, PieceColor hitColor, size_t next,
                    bool spreadsLeaves) {
    for (;; ++next) {
        if (next == bomb.targetList.size()) {
            Jewel* found = findTarget(hitColor);
            if (!found) co_return;
            aimAt(bomb, *found);
        }
        Jewel* target = bomb.targetList[next].get();
        if (!target || target->isDestroyed) continue;
        if (Object* bar = AssetPool::instance().take("orbEffect", true)) {
            bars->push_back(bar);
            bar->setPosition(bomb.object().position());
            auto* control = bar->get<OrbLightning>();
            control->targetJewel = target;
            bar->setActive(true);
            control->setBarColor();
        }
        playSound("OrbExplosionBeamSound", SoundWay::repeat);
        vibrate();
        co_await seconds(0.1);

        target = bomb.targetList[next].get();
        if (!target || target->isDestroyed) continue;
        if (canBeGiven(bomb.targetPowerUp) && target->powerUp() == 0)
            bomb.start(givePowerUp(bomb, next, spreadsLeaves));
        target->playClip("JewelOrbShake_A");
        target->orbShooting = target->powerUpType() == Kind::BOMB;
        game().spreadLeaves(spreadsLeaves, target->column, target->row,
                            target->isOf(GameEnum::ItemType::LILIPAD));
    }
}

Sequence clearTargets(Jewel& bomb) {
    const float pause = Engine::instance().engineConfig.get("BounceWaitTime") *
                        PowerUpKind::of(Kind(bomb.targetPowerUp)).pause;
    const auto clone = std::make_shared<MissileInfo>();
    clone->type = GameEnum::MissileType::clone;
    JewelHit hit;
    hit.byColorBomb = true;
    hit.missileInfo = clone;
    for (size_t i = 0; i < bomb.targetList.size(); ++i) {
        Jewel* target = bomb.targetList[i].get();
        if (!target || target->isDestroyed) continue;
        target->setWindmillTarget(false);
        target->orbShooting = false;
        target->onHit(hit);
        if (pause > 0) co_await seconds(pause);
    }
}

Sequence fireColorBombPair(Jewel& bomb, LifeRef<Jewel> partner, bool spreadsLeaves) {
    const float time = Engine::instance().engineConfig.get("JewelForwardOrbShakeTime");
    const bool super = LevelController::current->superWindmill;
    BusyCount noFalls(&Holds::falls);
    showPairPreview(bomb, *partner, super ? "SuperOrbOrbShakePrefab" : "orbOrbShakePrefab",
                    super ? "" : "JewelForwardOrbShake_A", super ? "" : "JewelForwardOrbShake2_A");
    shakeScreen(true, 0.8f);
    playSound("OrbOrbExplosionSound");
    for (int i = 0; i < 6; ++i) {
        vibrate();
        co_await seconds(time / 6);
    }
    vibrate();
    co_await bomb.start(hitWholeBoard(bomb, partner, spreadsLeaves));
    BoardState::instance().colorBombGathers = false;
    if (super) {
        noFalls.release();
        for (int i = 0; i < 5; ++i) {
            vibrate();
            co_await seconds(0.25);
        }
        vibrate();
        noFalls = BusyCount(&Holds::falls);
        shakeScreen(false, 0);
        co_await bomb.start(hitWholeBoard(bomb, partner, spreadsLeaves));
        BoardState::instance().colorBombGathers = false;
    }
    co_await seconds(0.2);
    if (partner) partner->destroyJewel();
}

Sequence fireColorBomb(Jewel& bomb, JewelHit hit) {
    bomb.object().setPosition(Vec3(bomb.object().position().xy(), -1));
    LevelController& controller = *LevelController::current;
    Jewel* const partner = hit.target.get();
    const bool pair = partner && hit.orbSelectColor == PieceColor::orb;
    PieceColor colors[] = {PieceColor::none, PieceColor::none};
    if (!pair) {
        colors[0] = isPlain(hit.orbSelectColor) ? hit.orbSelectColor : controller.effects.mostFrequentColor();
        if (controller.superWindmill) colors[1] = controller.effects.mostFrequentColor();
    }
    bomb.targetPowerUp = hit.byEffect ? 0 : hit.powerUp;
    bomb.targetList.clear();
    const auto bars = std::make_shared<Bars>();
    if (!pair) {
        if (partner && partner->powerUp() == hit.powerUp) aimAt(bomb, *partner);
        co_await seconds(0.1);
        if (game().isWithoutController()) co_return;
    }
    BusyCount noSwaps(&Holds::swaps);
    vibrate();

    if (pair) {
        co_await bomb.start(fireColorBombPair(bomb, partner, hit.spreadsLeaves));
    } else {
        playSound("OrbExplosionStartSound");
        show(bomb.orbBarEffect, true);
        if (hit.orbSelectColor == PieceColor::none) co_await seconds(0.3);
        co_await bomb.start(shootColor(bomb, bars, colors[0], 0, hit.spreadsLeaves));
        if (colors[1] != PieceColor::none) {
            co_await seconds(0.1);
            co_await bomb.start(shootColor(bomb, bars, colors[1], bomb.targetList.size(), hit.spreadsLeaves));
        }
        co_await seconds(0.25);
        stopSound("OrbExplosionStartSound");
        playSound("OrbExplosionEndSound");
        co_await seconds(0.25);
        if (bomb.targetPowerUp > 0) breakColorBomb(bomb);
        if (hit.hitsCell) bomb.reportHit(hit, true, hit.byEffect);
    }
    if (pair || bomb.targetPowerUp > 0) Player::instance().countTask(Player::pairFired, 1);
    bomb.score();

    co_await bomb.start(clearTargets(bomb));
    noSwaps.release();
    if (!pair && bomb.targetPowerUp == 0) {
        co_await seconds(breakTime);
        breakColorBomb(bomb);
    }
    bomb.destroyJewel(hit.keepsPiece);
    for (const Ref<Object>& bar : *bars) hide(bar);
    for (const PieceColor color : colors) tellLevelLater(&LevelEffects::releaseColor, color);
}

const PowerUpKind colorBomb({.type = Kind::WIND_MILL,
                             .fire = fireColorBomb,
                             .picture = "windmill",
                             .clip = "EffectAction_WINDMILL_appear",
                             .sound = "createOrbSound",
                             .sign = '.',  // its piece has a letter of its own
                             .score = 50,
                             .scoresLater = true,
                             .coins = 3,
                             .rank = 3,
                             .task = Player::windmillMade,
                             .worth = {.make = 380},
                             .taps = true,
                             .ownColor = PieceColor::orb});

}  // namespace

}  // namespace engine
