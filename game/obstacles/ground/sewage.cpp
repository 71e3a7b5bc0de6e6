#include "game/obstacles/ground/sewage.h"

#include "engine/core/asset_pool.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "game/element_rules/added_kind.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/grown_area.h"
#include "game/element_rules/missile_kind.h"
#include "platform/base/clock.h"

namespace game {

using namespace engine;
using GameEnum::ItemType;
using GameEnum::TargetType;

DESCRIBE(Sewage) { c.field("safeTime", &Sewage::safeTime_); }

namespace {

const GrownArea area(ItemType::sewage, "sewage");
const CountedTarget counted(TargetType::sewage, {ItemType::sewage});
const MissileKind missiles(
    {ItemType::sewage}, [](const Element&) { return 1; }, MissileTier::ground);

const AddedKind spills(ItemType::sewage, [](int) { return GameDefine::sewageId; });

}  // namespace

void Sewage::init(int c, int r, std::shared_ptr<ItemConfig> config) {
    GroundElement::init(c, r, std::move(config));
    GrownArea::redraw(ItemType::sewage, currentCell());
    vulnerableAt_ = gameClock().now() + safeTime_;
}

void Sewage::onHit() {
    if (isGone() || gameClock().now() < vulnerableAt_) return;
    AssetPool::instance().showEffect("sewageClean", object().position());
    playSound("sewageDieSound");
    leaveGround();
    GrownArea::redraw(ItemType::sewage, currentCell());
    CountedTarget::update(TargetType::sewage);
}

}  // namespace game
