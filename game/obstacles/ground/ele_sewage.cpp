#include "game/obstacles/ground/ele_sewage.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/item_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/target_type.h"
#include "game/element_rules/add_ele_playing.h"
#include "game/element_rules/counted_target.h"
#include "game/element_rules/grown_area.h"
#include "game/element_rules/missile_kind.h"
#include "platform/base/clock.h"

namespace game {

using namespace engine;
using GameEnum::itemType;
using GameEnum::TargetType;

DESCRIBE(EleSewage) { c.field("godTime", &EleSewage::godTime_); }

namespace {

const GrownArea area(itemType::SEWAGE, "sewage");
const CountedTarget counted(TargetType::sewage, {itemType::SEWAGE});
const MissileKind missiles(
    {itemType::SEWAGE}, [](const EleBase&) { return 1; }, MissileTier::ground);

const AddElePlaying spills(itemType::SEWAGE, [](int) { return GameDefine::SEWAGE_ID; });

}  // namespace

void EleSewage::Init(int c, int r, std::shared_ptr<N_ItemConfig> pItemConfig) {
    UnderGroundEle::Init(c, r, std::move(pItemConfig));
    GrownArea::Redraw(itemType::SEWAGE, GetCurPos());
    vulnerableAt_ = gameClock().now() + godTime_;
}

void EleSewage::OnHit(Kw_Jewel*, int) {
    if (IsGone() || gameClock().now() < vulnerableAt_) return;
    EngineAssetManager::Instance().ShowEffect("sewageClean", object().position());
    playSound("sewageDieSound");
    LeaveGround();
    GrownArea::Redraw(itemType::SEWAGE, GetCurPos());
    CountedTarget::Update(TargetType::sewage);
}

}  // namespace game
