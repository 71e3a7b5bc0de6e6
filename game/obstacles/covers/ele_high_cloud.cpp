#include "game/obstacles/covers/ele_high_cloud.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/event_system.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/grown_area.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "game/obstacles/look_chance.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

DESCRIBE(EleHighCloud) {
    c.field("CloudLine1", &EleHighCloud::CloudLine1_).field("CloudLine2", &EleHighCloud::CloudLine2_);
}

namespace {

EventSystem& bus() { return EventSystem::Instance(); }

const GrownArea area(itemType::HIGH_CLOUND, "highCloud");
const MissileKind missiles({itemType::HIGH_CLOUND}, [](const EleBase& element) {
    return static_cast<const EleCoverBase&>(element).HitLives;
});
const RemainingWork work({itemType::HIGH_CLOUND}, [](const EleBase&) { return 1; });

}  // namespace

void EleHighCloud::Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) {
    EleCoverBase::Init(c, r, std::move(pItemConfig));
    GrownArea::Redraw(itemType::HIGH_CLOUND, GetCurPos());
    showOrnament(CloudLine1_, CloudLine2_);
}

void EleHighCloud::OnHit(bool is_effect_hit) {
    if (IsGone()) return;
    EleCoverBase::OnHit(is_effect_hit);
    playSound("HighCloudHitSound", SoundWay::repeat);
    if (--HitLives == 0) BeDestroy();
}

void EleHighCloud::BeDestroy() {
    HitLives = 0;
    EleCoverBase::BeDestroy();
    GrownArea::Redraw(itemType::HIGH_CLOUND, GetCurPos());
    EngineAssetManager::Instance().ShowEffect("highCloudBreak", object().position());
    CountedTarget::Update(GameEnum::TargetType::HighCloud);
    for (Object* shown : object().children()) shown->setActive(false);
    start(part());
}

// What it has freed may match.
Sequence EleHighCloud::part() {
    const SettleHold hold;
    co_await seconds(0.2);
    bus().PushEvent("PROCESS_MATCH");
    destroy(&object());
}

}  // namespace game
