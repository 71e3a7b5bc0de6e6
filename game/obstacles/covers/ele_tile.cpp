// A tile covers a cell until an effect hits it; matches don't reach it. Tiles side by side are one roof
// (GrownArea), over the middle of which lightning flashes now and then.
#include "engine/board/ele_cover_base.h"
#include "engine/board/kw_map_data.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/event_system.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "game/element_rules/grown_area.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "game/obstacles/look_chance.h"
#include "platform/motion/clip_player.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

// Only hits by an effect lower HitLives, and the last one calls BeDestroy, which redraws the roof,
// reports to the target and removes the object in one go. Apart from that, onUpdate runs two
// timers, one for the lightning and one that limits the answer to touches.
class EleTile : public EleCoverBase {
    COMPONENT(EleTile, EleCoverBase)
  public:
    void Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) override;
    void OnHit(bool is_effect_hit = false) override;
    void BeDestroy() override;
    void OnTouch() override;
    void onUpdate() override;

    Ref<Object> cloudLine1, cloudLine2;  // ornaments, one of them on half of the tiles
    float lightningEffectP = 0.5f;       // the chance of a flash each time
    float lightningIntervalMin = 4, lightningIntervalMax = 10;

  private:
    bool isSurrounded() const;

    // Both count down in seconds. As the lightning's starts at 0, the first update already draws a
    // chance for a flash.
    float lightningTimer_ = 0, touchPause_ = 0;
};

DESCRIBE(EleTile) {
    using C = EleTile;
    c.field("cloudLine1", &C::cloudLine1).field("cloudLine2", &C::cloudLine2);
    c.field("lightningEffectP", &C::lightningEffectP);
    c.field("lightningIntervalMin", &C::lightningIntervalMin);
    c.field("lightningIntervalMax", &C::lightningIntervalMax);
}

namespace {

EventSystem& bus() { return EventSystem::Instance(); }
void showEffect(const EleTile& tile, std::string_view key) {
    EngineAssetManager::Instance().ShowEffect(key, tile.object().position());
}

const GrownArea area(itemType::HONEY, "tile");
const MissileKind missiles({itemType::HONEY}, [](const EleBase& element) {
    return static_cast<const EleCoverBase&>(element).HitLives;
});
const RemainingWork work({itemType::HONEY}, [](const EleBase&) { return 1; });

}  // namespace

void EleTile::Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) {
    EleCoverBase::Init(c, r, std::move(pItemConfig));
    GrownArea::Redraw(itemType::HONEY, GetCurPos());
    showOrnament(cloudLine1, cloudLine2);
}

void EleTile::OnHit(bool is_effect_hit) {
    // The second test keeps HitLives from falling below zero when a tile that is gone is hit
    // again.
    if (!is_effect_hit || IsGone()) return;
    EleCoverBase::OnHit(is_effect_hit);
    if (--HitLives == 0) BeDestroy();
}

void EleTile::BeDestroy() {
    HitLives = 0;
    EleCoverBase::BeDestroy();
    GrownArea::Redraw(itemType::HONEY, GetCurPos());
    showEffect(*this, "tileBreak");
    playSound("HighCloudHitSound", SoundWay::solo);
    // Carries a pointer to this object, so it is sent synchronously and before the object is
    // destroyed below.
    bus().PushSynchronizationEvent("UPDATE_TARGET_NUMBER_BYOBJECT", &object(), false, "Tile", 1);
    bus().PushEvent("PROCESS_MATCH");  // the piece that it has freed may match
    destroy(&object());
}

void EleTile::OnTouch() {
    EleCoverBase::OnTouch();
    constexpr float pause = 0.6f;
    // Touches within 0.6 seconds of the last one that was answered have no sound or effect, and
    // they don't lengthen the pause.
    if (touchPause_ > 0) return;
    touchPause_ = pause;
    playSound("Zuvad_TileTouchSound", SoundWay::solo);
    showEffect(*this, "tileTouch");
    if (auto* player = object().getInChildren<ClipPlayer>()) player->play("Touch");
}

// Looks at the three by three cells around the tile, itself among them. A cell with no cover or
// with another kind makes the cast give null, so a tile at the rim of a roof answers false.
bool EleTile::isSurrounded() const {
    for (int c = col - 1; c <= col + 1; ++c)
        for (int r = row - 1; r <= row + 1; ++r)
            if (!dynamic_cast<const EleTile*>(KwMapData::Instance().GetEleCoverBaseAtLocation(c, r)))
                return false;
    return true;
}

void EleTile::onUpdate() {
    touchPause_ -= frameTime;
    if ((lightningTimer_ -= frameTime) > 0) return;
    // The next interval is drawn before the chance, so a try without a flash also waits its full
    // time. With 4 to 10 seconds and a chance of 0.5, a surrounded tile flashes about every 14
    // seconds on average.
    lightningTimer_ = lookChance().range(lightningIntervalMin, lightningIntervalMax);
    // The chance comes first, so the nine cells are looked up only when a flash is due.
    if (lookChance().range(0.0f, 1.0f) < lightningEffectP && isSurrounded())
        showEffect(*this, "tileLightning");
}

}  // namespace game
