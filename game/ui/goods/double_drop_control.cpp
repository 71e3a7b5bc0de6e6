#include "game/ui/goods/double_drop_control.h"

#include "engine/core/switch_type.h"

namespace game {

DESCRIBE(DoubleDropControl) {
    c.field("collectJewelIcon", &DoubleDropControl::collectJewelIcon_);
    c.field("makePowerUpJewelIcon", &DoubleDropControl::makePowerUpJewelIcon_);
}

void DoubleDropControl::Set(engine::GameEnum::switchType t) {
    const bool pieces = t == engine::GameEnum::switchType::collectJewelMission;
    collectJewelIcon_->setActive(pieces);
    makePowerUpJewelIcon_->setActive(!pieces);
}

}  // namespace game
