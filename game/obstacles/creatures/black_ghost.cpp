// A ghost with a scythe that haunts a board. Every few seconds it cuts the piece before it, or hops on to
// another cell. Only lines and bombs harm it: the second one takes its scythe, the third one ends it. It
// haunts the cell on which its object is put.
#include "engine/board/kw_ghost.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/play_sound.h"
#include "engine/core/power_up_type.h"
#include "engine/level/game_manager.h"
#include "engine/level/settle_hold.h"
#include "game/element_rules/level_event_process.h"
#include "game/obstacles/play_clip.h"
#include "platform/base/clock.h"
#include "platform/base/random.h"
#include "platform/motion/tween.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;

class BlackGhost : public Kw_Ghost {
    COMPONENT(BlackGhost, Kw_Ghost)
  public:
    int HitPoints = 3;
    float MoveInterval = 7;  // seconds between two deeds, and up to 5.5 more
    float moveSpeed = 1;     // hops in a second

    void onStart() override;
    void onUpdate() override;
    void OnHit(int powerup) override;

  private:
    static Level& level() { return *GameManager::current->level; }
    static Sequence cut(LifeRef<Kw_Jewel> prey);
    bool hasScythe() const { return HitPoints > 1; }
    bool looksRight() const { return object().localScale().x > 0; }
    Kw_Jewel* preyBefore() const;
    void drawNextMove();
    void act();
    Sequence hop(KwVector2Int cell);
    void explode();

    std::vector<std::string> HitSounds_;   // by the hits that are left
    std::vector<Ref<Object>> SecondHits_;  // what falls off it at the second one, with its scythe
    std::string ExplosionEffectPrefab_;    // by its key
    float NextMove_ = 0;
    double LastHitTime_ = -1;
    SequenceHandle hopping_;
};

DESCRIBE(BlackGhost) {
    using C = BlackGhost;
    c.field("MoveInterval", &C::MoveInterval).field("moveSpeed", &C::moveSpeed);
    c.field("HitSounds", &C::HitSounds_).field("SecondHits", &C::SecondHits_);
    c.field("ExplosionEffectPrefab", &C::ExplosionEffectPrefab_);
}

void BlackGhost::onStart() {
    const Vec2 place = object().position().xy();
    SetLocation(int(std::lround(place.x)), int(std::lround(place.y)));
    level().SetGhostLocation(this, column, row);
    drawNextMove();
}

void BlackGhost::drawNextMove() { NextMove_ = MoveInterval + Random::shared().range(0.0f, 5.5f); }

void BlackGhost::onUpdate() {
    const KwMapData& map = KwMapData::Instance();
    if (map.gameMode() != GameEnum::GameModes::Play || !map.allowMove || hopping_.running()) return;
    if ((NextMove_ -= frameTime) > 0 || !GameManager::current->IsLanded()) return;
    act();
    drawNextMove();
}

Kw_Jewel* BlackGhost::preyBefore() const {
    Kw_Jewel* piece = level().GetJewel(column + (looksRight() ? 1 : -1), row, false);
    const bool fit = piece && !piece->IsLocked() && !piece->IsBomb && !piece->IsDestroyed &&
                     !piece->IsFruit && piece->AllowMove() && piece->inView() &&
                     piece->powerUpType() != GameEnum::powerUpType::WIND_MILL;
    return fit ? piece : nullptr;
}

void BlackGhost::act() {
    Kw_Jewel* prey = preyBefore();
    if (Random::shared().range(0, 2) == 1 && prey && hasScythe()) {
        playClip(object(), "Swing");
        // It goes on when the ghost is gone.
        LevelEventProcess::current->start(cut(prey));
        return;
    }
    if (const Vec2 cell = GetDestination(); cell.x >= 0) hopping_ = start(hop({int(cell.x), int(cell.y)}));
}

Sequence BlackGhost::cut(LifeRef<Kw_Jewel> prey) {
    constexpr float swing = 0.3f, flash = 0.1f;
    const SettleHold still;
    prey->IsDestroyed = true;
    co_await seconds(swing);
    if (!prey) co_return;
    EngineAssetManager::Instance().ShowEffect("scytheCut", prey->object().position());
    co_await seconds(flash);
    if (!prey) co_return;
    playSound("CreateFire1");
    prey->object().setActive(false);
    EventSystem::Instance().PushSynchronizationEvent("EVENT_GAMEMANAGER_ONJEWELMOVE");
}

Sequence BlackGhost::hop(KwVector2Int cell) {
    if ((cell.x > column) != looksRight()) object().setLocalScale(object().localScale() * Vec2{-1, 1});
    level().SetGhostLocation(this, cell.x, cell.y);
    level().SetGhostLocation(nullptr, column, row);
    SetLocation(cell.x, cell.y);
    playClip(object(), "Hop");
    co_await moveTo(object(), Vec2{float(cell.x), float(cell.y)}, 1 / moveSpeed).ease(Ease::linear);
}

void BlackGhost::OnHit(int powerup) {
    constexpr double pause = 0.4;
    const double now = Clock::shared().now();
    const auto kind = GameEnum::powerUpType(powerup);
    const bool strong = kind == GameEnum::powerUpType::LINE || kind == GameEnum::powerUpType::BOMB;
    if (!strong || HitPoints < 1 || hopping_.running() || now - LastHitTime_ < pause) return;
    LastHitTime_ = now;
    --HitPoints;
    if (size_t(HitPoints) < HitSounds_.size()) playSound(HitSounds_[size_t(HitPoints)]);
    if (HitPoints == 0) return explode();
    playClip(object(), "BlackGhost_2_A");
    if (!hasScythe())
        for (const Ref<Object>& part : SecondHits_) playClip(*part, "Fall");
}

void BlackGhost::explode() {
    EngineAssetManager::Instance().ShowEffect(ExplosionEffectPrefab_, object().position());
    level().SetGhostLocation(nullptr, column, row);
    EventSystem::Instance().PushSynchronizationEvent("UPDATE_TARGET_NUMBER_BYOBJECT", &object(), false,
                                                     "BlackGhost", 1);
    EventSystem::Instance().PushEvent("PROCESS_MATCH");  // the piece that it has left may match
    destroy(&object());
}

}  // namespace game
