// A penguin of ice in its block. What breaks at last turns to ice all around it.
#include "engine/board/kw_map_data.h"
#include "engine/core/item_type.h"
#include "engine/core/target_type.h"
#include "game/element_rules/missile_kind.h"
#include "game/element_rules/remaining_work.h"
#include "game/obstacles/fly_target.h"
#include "game/obstacles/ground/ice_handle.h"
#include "game/obstacles/large/ele_large.h"

namespace game {

using engine::GameEnum::itemType;
using engine::GameEnum::TargetType;

class EleIceCarving : public EleLarge {
    COMPONENT(EleIceCarving, EleLarge)
  public:
    Ref<Object> iceCarvingFlyTarget;  // for levels that want penguins

  protected:
    void lifeLost(const engine::BlockHit&) override {
        if (HitLives == 0) IceHandle::CreateIce(column, row);
    }
    void leave() override {
        if (engine::KwMapData::Instance().IsLevelType(TargetType::Penguin))
            FlyTarget::send(iceCarvingFlyTarget.get());
    }
};

DESCRIBE(EleIceCarving) { c.field("iceCarvingFlyTarget", &EleIceCarving::iceCarvingFlyTarget); }

// With some of the ice that it leaves.
static const RemainingWork work({itemType::ICE_CARVING},
                                [](const engine::EleBase& element) { return livesOf(element) + 8; });

}  // namespace game
