// Missiles and darts: each flies to a target of the level's choice, to another one when that is gone, and
// hits it. It counts as something in the air until it lands, and then the board looks whether it rests.
#include "engine/board/block.h"
#include "engine/board/busy_count.h"
#include "engine/board/live_level.h"
#include "engine/core/asset_pool.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/core/vibration.h"
#include "engine/level/board_effects.h"
#include "engine/level/level_controller.h"
#include "engine/level/parts/effects.h"
#include "engine/level/parts/hits.h"
#include "engine/level/parts/matches.h"
#include "engine/pieces/claim.h"
#include "engine/pieces/fly_tnt.h"
#include "game/boosters/flying_missile.h"
#include "game/flow/game_level_controller.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;
using GameEnum::MissileType;
using GameEnum::PowerUpType;

namespace {

LevelController& controller() { return *LevelController::current; }

// What a flight has of its target: a mark on it, and its place among those that others have aimed at.
class Aim {
  public:
    Aim(MissileTargets& chooser, MissileTarget target, std::string_view mark)
        : chooser_(chooser), target_(target), chosenAt_(target_.element->currentCell()) {
        chooser_.addInFlight(*target_.element);
        if (auto* piece = dynamic_cast<Jewel*>(target_.element.get()))
            claim_ = Claim(*piece, &JewelClaims::missile);  // it waits for the missile where it is
        mark_ = AssetPool::instance().take(mark, true);
        if (!mark_) return;
        mark_->setPosition(Vec3(place()));
        mark_->setActive(true);
    }
    Aim(const Aim&) = delete;
    ~Aim() {
        if (mark_) mark_->setActive(false);
        chooser_.removeInFlight(target_.element.get());
    }

    bool holds() const { return MissileTargets::hasHitsLeft(target_); }
    // Belts and walkers carry it.
    Cell cell() const {
        return target_.element ? target_.cell + target_.element->currentCell() - chosenAt_ : target_.cell;
    }
    Vec2 place() const { return {float(cell().x), float(cell().y)}; }
    void follow() {
        if (mark_) mark_->setPosition(Vec3(place()));
    }

  private:
    MissileTargets& chooser_;
    MissileTarget target_;
    Cell chosenAt_;
    Ref<Object> mark_;
    Claim claim_;
};

void settle() {
    controller().setIsLanded(false);
    controller().matches.onJewelLanded();
}

Vec3 placeOf(Cell cell) { return {float(cell.x), float(cell.y)}; }

// Answers the number by which the rest of the effect spares the cell.
int hitWithEffect(Cell cell, bool leaves) {
    const int effect = ++liveLevel().effectIndex;
    controller().effects.hitOneCell(nullptr, cell.x, cell.y, leaves, effect);
    return effect;
}

void blowUp(Cell cell, bool leaves) {
    const int effect = hitWithEffect(cell, leaves);
    BoardEffects::addBlastPicture(placeOf(cell));
    LevelEffects::BombArea area{nullptr, cell.x, cell.y, PowerUpType::bomb, false, leaves, effect};
    controller().start(controller().effects.bombExplosion(area));
}

// The piece there, or what keeps hits from it.
void hitOnTop(Cell cell, bool leaves) {
    const Board& board = liveBoard();
    Jewel* jewel = board.jewelAt(cell.x, cell.y);
    if (jewel && !board.coverAt(cell.x, cell.y) && !board.topBlockAt(cell.x, cell.y)) {
        jewel->onHit(effectHit(leaves));
        return;
    }
    CellHit hit = effectHit(cell, PowerUpType::missile, leaves);
    hit.effectIndex = ++liveLevel().effectIndex;
    controller().hits.hitCell(hit);
}

// Of a dart: aside first, and back from the other side.
Vec3 dartPlace(Vec3 start, Vec3 end, float share) {
    const Vec3 middle = (start + end) * 0.5f;
    Vec3 out{middle.x, start.y}, back{middle.x, end.y};
    constexpr float narrow = 1, swing = 2;
    if (std::abs(middle.x - end.x) <= narrow)
        out.x += swing, back.x -= swing;
    else if (std::abs(middle.y - end.y) <= narrow)
        out.y += swing, back.y -= swing;
    return share < 0.5f ? bezier(start, out, middle, share * 2) : bezier(middle, back, end, share * 2 - 1);
}

}  // namespace

void GameLevelController::flyMissile(Ref<Object> missile, bool leaves, MissileInfo info) {
    start(missileFlight(missile, leaves, info));
}

Sequence GameLevelController::missileFlight(Ref<Object> missile, bool leaves, MissileInfo info) {
    BusyCount inTheAir(&Holds::missiles);
    std::optional<Aim> aim;
    std::optional<Cell> cell;
    const auto choose = [&] {
        aim.reset();
        if (const auto target = missileTarget.findTarget(leaves, info)) {
            aim.emplace(missileTarget, *target, "rocketAnim");
            cell = aim->cell();
        } else {
            cell = missileTarget.findTargetLocation();
        }
        return cell.has_value();
    };
    const auto place = [&] { return Vec2{float(cell->x), float(cell->y)}; };
    if (missile && choose()) {
        const Ref<FlyingMissile> flight = &missile->add<FlyingMissile>();
        flight->launch(place());
        while (flight && !flight->arrived()) {
            co_await nextFrame();
            if (!flight || flight->arrived() || !aim) continue;
            if (!aim->holds()) {
                choose();
                flight->rotateToChangeTarget(place());
            } else if (aim->cell() != *cell) {
                aim->follow();
                cell = aim->cell();
                flight->rotateToChangeTarget(place());
            }
        }
        aim.reset();
        landMissile(*cell, leaves, info);
    } else if (missile) {
        destroy(missile.get());
    }
    inTheAir.release();
    settle();
}

// One after the other, fanned out. Each takes the place of one that the launcher shows.
void GameLevelController::launchMissiles(std::vector<Ref<Object>> missiles) {
    start(launchInTurn(std::move(missiles)));
}

Sequence GameLevelController::launchInTurn(std::vector<Ref<Object>> missiles) {
    constexpr float angles[] = {0, 30, -30}, pause = 0.2f;
    std::vector<BusyCount> waiting;
    for (size_t i = 0; i < missiles.size(); ++i) waiting.emplace_back(&Holds::missiles);
    // Before the last one has left, the launcher may be in use elsewhere.
    std::vector<Vec3> places;
    for (const Ref<Object>& shown : missiles) places.push_back(shown->position());
    for (size_t i = 0; i < missiles.size(); ++i) {
        const Ref<Object> shown = missiles[i];
        Object* missile = AssetPool::instance().take("missileEffectPrefab", false);
        if (missile) {
            missile->setPosition(places[i]);
            missile->setRotation(angles[i % std::size(angles)]);
        }
        start(missileFlight(missile, false, {}));
        waiting.pop_back();
        if (shown) shown->setActive(false);
        co_await seconds(pause);
    }
}

Sequence GameLevelController::sweepLine(Cell cell, bool horizontal, bool leaves) {
    const BusyFlag hitting(&Holds::wholeBoard);
    const int effect = hitWithEffect(cell, leaves);
    LineBeam* beam = BoardEffects::addLineBeams(placeOf(cell), horizontal, true);
    const SequenceHandle sweep = controller().start(
        controller().effects.lineExplosion(nullptr, cell, beam, horizontal, leaves, effect));
    co_await sweep;
}

// What it carries goes off there.
void GameLevelController::landMissile(Cell cell, bool leaves, MissileInfo info) {
    vibrate();
    switch (info.type) {
        case MissileType::line:
            start(sweepLine(cell, info.horizontal, leaves));
            return;
        case MissileType::boom:
            return blowUp(cell, leaves);
        case MissileType::flyTntLine:
            return fireFlyingTntLines(placeOf(cell), cell.x, cell.y, leaves);
        case MissileType::flyTntNormal:
        case MissileType::flyTntBoom:
            controller().start(explodeFlyingTnt(cell.x, cell.y, leaves, placeOf(cell), false));
            return;
        default:
            return hitOnTop(cell, leaves);
    }
}

void GameLevelController::throwDart(Ref<Object> dart, bool leaves) { start(dartFlight(dart, leaves)); }

Sequence GameLevelController::dartFlight(Ref<Object> dart, bool leaves) {
    BusyCount inTheAir(&Holds::missiles);
    const auto target = missileTarget.findTarget(leaves);
    if (dart && target) {
        std::optional<Aim> aim;
        aim.emplace(missileTarget, *target, "dartsSelectedPrefab");
        const Vec3 from = dart->position(), to{aim->place().x, aim->place().y, from.z};
        const Cell cell = aim->cell();
        const float time = 2 * std::clamp((to - from).length() / 15, 0.35f, 0.45f);
        playSound("DartsFlySound");
        for (float passed = 0; passed < time && dart; passed += frameTime) {
            const Vec3 next = dartPlace(from, to, passed / time), way = next - dart->position();
            if (way.xy().length() > 0)
                dart->setRotation(float(std::atan2(-way.x, way.y) * 180 / std::numbers::pi));
            dart->setPosition(next);
            co_await nextFrame();
        }
        aim.reset();
        playSound("DartsHitSound");
        if (Object* effect = AssetPool::instance().take("dartsHitEffectPrefab", true)) {
            effect->setPosition({to.x, to.y});
            effect->setActive(true);
        }
        dartHits(cell, leaves);
    }
    if (dart) dart->setActive(false);
    inTheAir.release();
    settle();
}

void GameLevelController::dartHits(Cell cell, bool leaves) {
    Jewel* jewel = liveBoard().openJewelAt(cell.x, cell.y);
    if (jewel && !liveBoard().blockAt(cell.x, cell.y)) {
        JewelHit hit;
        hit.spreadsLeaves = leaves;
        jewel->onHit(hit);
    } else {
        CellHit hit = effectHit(cell, PowerUpType::line, false);
        hit.byEffect = false;
        controller().hits.hitCell(hit);
    }
    hitAround(cell, leaves);
}

// What is beside the cell.
void GameLevelController::hitAround(Cell cell, bool leaves) {
    constexpr Cell around[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
    for (Cell offset : around) {
        const Cell beside = cell + offset;
        if (!liveBoard().onBoard(beside.x, beside.y)) continue;
        if (liveBoard().blockInViewAt(beside.x, beside.y))
            controller().hits.hitCell(effectHit(beside, PowerUpType::line, false));
        else if (Jewel* jewel = liveBoard().openJewelInViewAt(beside.x, beside.y);
                 jewel && !jewel->leavesBelow())
            jewel->onHit(effectHit(leaves));
    }
}

}  // namespace game
