#include "game/obstacles/ground/sewage.h"

#include "engine/core/asset_pool.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "game/element_rules/added_kind.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/grown_area.h"
#include "game/element_rules/missile_kind.h"
#include "items/sewage_type.h"
#include "platform/base/clock.h"

namespace game {

using namespace engine;
using GameEnum::TargetType;

DESCRIBE(Sewage) { c.field("safeTime", &Sewage::safeTime_); }

namespace {

const GrownArea area(ItemTypes::sewage, "sewage");
const CountedTarget counted(TargetType::sewage, {ItemTypes::sewage});
const MissileKind missiles(
    {ItemTypes::sewage}, [](const Element&) { return 1; }, MissileTier::ground);

const AddedKind spills(ItemTypes::sewage, [](int) { return GameDefine::sewageId; });

}  // namespace

void Sewage::init(int c, int r, std::shared_ptr<ItemConfig> config) {
    GroundElement::init(c, r, std::move(config));
    GrownArea::redraw(ItemTypes::sewage, currentCell());
    vulnerableAt_ = gameClock().now() + safeTime_;
}

void Sewage::onHit() {
    if (isGone() || gameClock().now() < vulnerableAt_) return;
    AssetPool::instance().showEffect("sewageClean", object().position());
    playSound("sewageDieSound");
    leaveGround();
    GrownArea::redraw(ItemTypes::sewage, currentCell());
    CountedTarget::update(TargetType::sewage);
}

}  // namespace game
