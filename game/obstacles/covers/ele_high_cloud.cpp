/*
 * Counts down the hits on a cloud cover and clears it away when none are left. The last hit leads
 * to destroyCover, which redraws the joined picture, updates the target and hides the children;
 * part() then waits, asks for matches and destroys the object. The rules registered at the top
 * give missiles the lives left and count each cloud as one piece of remaining work.
 */
#include "game/obstacles/covers/ele_high_cloud.h"

#include "engine/core/asset_pool.h"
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
using GameEnum::ItemType;

DESCRIBE(EleHighCloud) {
    c.field("cloudLine1", &EleHighCloud::cloudLine1_).field("cloudLine2", &EleHighCloud::cloudLine2_);
}

namespace {

EventSystem& bus() { return EventSystem::instance(); }

const GrownArea area(ItemType::HIGH_CLOUND, "highCloud");
const MissileKind missiles({ItemType::HIGH_CLOUND}, [](const EleBase& element) {
    return static_cast<const EleCoverBase&>(element).livesLeft;
});
const RemainingWork work({ItemType::HIGH_CLOUND}, [](const EleBase&) { return 1; });

}  // namespace

void EleHighCloud::init(int c, int r, std::shared_ptr<ItemConfig> pItemConfig) {
    EleCoverBase::init(c, r, std::move(pItemConfig));
    GrownArea::redraw(ItemType::HIGH_CLOUND, currentCell());
    showOrnament(cloudLine1_, cloudLine2_);
}

void EleHighCloud::onHit(bool byEffect) {
    // A hit that came while part() waits would otherwise take livesLeft below zero.
    if (isGone()) return;
    EleCoverBase::onHit(byEffect);
    playSound("HighCloudHitSound", SoundWay::repeat);
    if (--livesLeft == 0) destroyCover();
}

void EleHighCloud::destroyCover() {
    livesLeft = 0;
    EleCoverBase::destroyCover();
    GrownArea::redraw(ItemType::HIGH_CLOUND, currentCell());
    AssetPool::instance().showEffect("highCloudBreak", object().position());
    CountedTarget::update(GameEnum::TargetType::HighCloud);
    // The object itself must live on for part(), so only its children disappear now.
    for (Object* shown : object().children()) shown->setActive(false);
    start(part());
}

// What it has freed may match.
Sequence EleHighCloud::part() {
    // Held until the coroutine ends, and so past the sending of the match event.
    const SettleHold hold;
    co_await seconds(0.2);
    bus().send("PROCESS_MATCH");
    destroy(&object());
}

}  // namespace game
