// Missiles and darts: each flies to a target of the level's choice, to another one when that is gone, and
// hits it. Whoever launched it has counted it as something in the air; it is counted off when it lands,
// however its flight ends, and the board looks whether it rests.
#include "engine/board/block.h"
#include "engine/board/busy_count.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/level/game_manager.h"
#include "engine/level/kw_game_effect.h"
#include "engine/pieces/fly_tnt.h"
#include "game/boosters/missile_effect_move.h"
#include "game/flow/game_manager_split.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;
using GameEnum::missileType;
using GameEnum::powerUpType;

namespace {

GameManager& controller() { return *GameManager::current; }
KwMapData& map() { return KwMapData::Instance(); }

class MissileInFlight {
  public:
    MissileInFlight() : generation_(map().generation) {}
    MissileInFlight(const MissileInFlight&) = delete;
    ~MissileInFlight() { land(); }
    void land() {
        if (std::exchange(landed_, true) || generation_ != map().generation) return;
        map().flyingEleCount = std::max(map().flyingEleCount - 1, 0);
    }

  private:
    uint32_t generation_;
    bool landed_ = false;
};

// What a flight has of its target: a mark on it, and its place among those that others have aimed at.
class Aim {
  public:
    Aim(MissileTargetUPUP& chooser, MissileTargetUPSingle target, std::string_view mark)
        : chooser_(chooser), target_(target), chosenAt_(target_.element->GetCurPos()) {
        chooser_.TargetMissileCountAdd(*target_.element);
        setAttacked(true);
        mark_ = EngineAssetManager::Instance().GetGameObject(mark, true);
        if (!mark_) return;
        mark_->setPosition(Vec3(place()));
        mark_->setActive(true);
    }
    Aim(const Aim&) = delete;
    ~Aim() {
        if (mark_) mark_->setActive(false);
        setAttacked(false);
        chooser_.TargetMissileCountRemove(target_.element.get());
    }

    bool holds() const { return MissileTargetUPUP::CheckAvailableLives(target_); }
    // Belts and walkers carry it.
    KwVector2Int cell() const {
        return target_.element ? target_.cell + target_.element->GetCurPos() - chosenAt_ : target_.cell;
    }
    Vec2 place() const { return {float(cell().x), float(cell().y)}; }
    void follow() {
        if (mark_) mark_->setPosition(Vec3(place()));
    }

  private:
    // A piece waits for the missile where it is.
    void setAttacked(bool attacked) {
        if (auto* jewel = dynamic_cast<Kw_Jewel*>(target_.element.get())) jewel->IsButterflyAttack = attacked;
        if (auto* cover = dynamic_cast<EleCoverBase*>(target_.element.get()))
            cover->IsButterflyAttack = attacked;
    }

    MissileTargetUPUP& chooser_;
    MissileTargetUPSingle target_;
    KwVector2Int chosenAt_;
    Ref<Object> mark_;
};

void settle() {
    controller().setIsLanded(false);
    controller().OnJewelLand();
}

CellHit effectHit(KwVector2Int cell, powerUpType kind, bool leaves) {
    CellHit hit;
    hit.column = cell.x, hit.row = cell.y;
    hit.powerup = int(kind);
    hit.is_effect_hit = true;
    hit.IsLeavesSpread = leaves;
    return hit;
}

JewelHit effectHit(bool leaves) {
    JewelHit hit;
    hit.is_effect_hit = true;
    hit.IsLeavesSpread = leaves;
    return hit;
}

Vec3 placeOf(KwVector2Int cell) { return {float(cell.x), float(cell.y)}; }

// Answers the number by which the rest of the effect spares the cell.
int hitWithEffect(KwVector2Int cell, bool leaves) {
    const int effect = ++map().effectHitIndex;
    controller().HitOnePosition(nullptr, cell.x, cell.y, leaves, effect);
    return effect;
}

void blowUp(KwVector2Int cell, bool leaves) {
    const int effect = hitWithEffect(cell, leaves);
    KwGameEffect::AddBombExplosion_baozha(placeOf(cell));
    GameManager::BoomArea area{nullptr, cell.x, cell.y, int(powerUpType::BOMB), false, leaves, effect};
    controller().start(controller().BoomExplosion(area));
}

// The piece there, or what keeps hits from it.
void hitOnTop(KwVector2Int cell, bool leaves) {
    const Level& level = *controller().level;
    Kw_Jewel* jewel = level.GetJewel(cell.x, cell.y, false);
    if (jewel && !map().GetEleCoverBaseAtLocation(cell.x, cell.y) &&
        !level.GetTopBlockAtLocation(cell.x, cell.y)) {
        jewel->OnHit(effectHit(leaves));
        return;
    }
    CellHit hit = effectHit(cell, powerUpType::MISSILE, leaves);
    hit.effectIndex = ++map().effectHitIndex;
    controller().OnHit(hit);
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

Sequence GameManagerSplit::MissileAttack(Ref<Object> missile, bool leaves,
                                         std::shared_ptr<const Missileinfo> info) {
    MissileInFlight air;
    std::optional<Aim> aim;
    std::optional<KwVector2Int> cell;
    const auto choose = [&] {
        aim.reset();
        if (const auto target = missileTarget.FindTarget(leaves, info.get())) {
            aim.emplace(missileTarget, *target, "rocketAnim");
            cell = aim->cell();
        } else {
            cell = missileTarget.FindTargetLocation();
        }
        return cell.has_value();
    };
    const auto place = [&] { return Vec2{float(cell->x), float(cell->y)}; };
    if (missile && choose()) {
        const Ref<MissileEffectMove> flight = &missile->add<MissileEffectMove>();
        flight->Launch(place());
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
        MissileHitPos(*cell, leaves, info.get());
    } else if (missile) {
        destroy(missile.get());
    }
    air.land();
    settle();
}

// One after the other, fanned out. Each takes the place of one that the launcher shows.
Sequence GameManagerSplit::MissileLauncherAttack(std::vector<Ref<Object>> missiles) {
    constexpr float angles[] = {0, 30, -30}, pause = 0.2f;
    map().lastFlyEleTime = gameClock().now();
    map().flyingEleCount += int(missiles.size());
    // Before the last one has left, the launcher may be in use elsewhere.
    std::vector<Vec3> places;
    for (const Ref<Object>& shown : missiles) places.push_back(shown->position());
    for (size_t i = 0; i < missiles.size(); ++i) {
        const Ref<Object> shown = missiles[i];
        Object* missile = EngineAssetManager::Instance().GetGameObject("missileEffectPrefab", false);
        if (missile) {
            missile->setPosition(places[i]);
            missile->setRotation(angles[i % std::size(angles)]);
        }
        start(MissileAttack(missile, false, nullptr));
        if (shown) shown->setActive(false);
        co_await seconds(pause);
    }
}

Sequence GameManagerSplit::sweepLine(KwVector2Int cell, bool horizontal, bool leaves) {
    const BusyFlag hitting(&KwMapData::hitingAll);
    const int effect = hitWithEffect(cell, leaves);
    LineEffectControl* beam = KwGameEffect::AddSilverBeams(placeOf(cell), horizontal, true);
    const SequenceHandle sweep =
        controller().start(controller().LineExplosion(nullptr, cell, beam, horizontal, leaves, effect));
    co_await sweep;
}

// What it carries goes off there.
void GameManagerSplit::MissileHitPos(KwVector2Int cell, bool leaves, const Missileinfo* info) {
    controller().PhoneVibrateInMatch(2);
    switch (info ? info->type : missileType::NORMAL) {
        case missileType::LINE:
            start(sweepLine(cell, info->horizontal, leaves));
            return;
        case missileType::BOOM:
            return blowUp(cell, leaves);
        case missileType::FLYTNT_LINE:
            return FlyTNTWithLine(placeOf(cell), info->color, cell.x, cell.y, leaves);
        case missileType::FLYTNT_NORMAL:
        case missileType::FLYTNT_BOOM:
            controller().start(FlyTNTExplosion(cell.x, cell.y, leaves, placeOf(cell), false));
            return;
        default:
            return hitOnTop(cell, leaves);
    }
}

Sequence GameManagerSplit::DartsAttack(Ref<Object> dart, bool leaves) {
    MissileInFlight air;
    const auto target = missileTarget.FindTarget(leaves, nullptr);
    if (dart && target) {
        std::optional<Aim> aim;
        aim.emplace(missileTarget, *target, "dartsSelectedPrefab");
        const Vec3 from = dart->position(), to{aim->place().x, aim->place().y, from.z};
        const KwVector2Int cell = aim->cell();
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
        if (Object* effect = EngineAssetManager::Instance().GetGameObject("dartsHitEffectPrefab", true)) {
            effect->setPosition({to.x, to.y});
            effect->setActive(true);
        }
        dartHits(cell, leaves);
    }
    if (dart) dart->setActive(false);
    air.land();
    settle();
}

void GameManagerSplit::dartHits(KwVector2Int cell, bool leaves) {
    Kw_Jewel* jewel = controller().level->GetJewel(cell.x, cell.y, true);
    if (jewel && !controller().level->GetBlockAtLocation(cell.x, cell.y)) {
        JewelHit hit;
        hit.IsLeavesSpread = leaves;
        jewel->OnHit(hit);
    } else {
        CellHit hit = effectHit(cell, powerUpType::LINE, false);
        hit.is_effect_hit = false;
        controller().OnHit(hit);
    }
    StrongHit(cell, leaves);
}

// What is beside the cell.
void GameManagerSplit::StrongHit(KwVector2Int cell, bool leaves) {
    constexpr KwVector2Int around[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
    for (KwVector2Int offset : around) {
        const KwVector2Int beside = cell + offset;
        if (!map().onBoard(beside.x, beside.y)) continue;
        if (controller().level->GetBlockAtLocationInView(beside.x, beside.y))
            controller().OnHit(effectHit(beside, powerUpType::LINE, false));
        else if (Kw_Jewel* jewel = map().GetJewelInView(beside.x, beside.y); jewel && !jewel->IsFruit)
            jewel->OnHit(effectHit(leaves));
    }
}

}  // namespace game
