#include "engine/core/switch_type.h"
#include "game/ui/goods/double_drop_mark.h"

namespace game {

DESCRIBE(DoubleDropMark) {
    c.field("collectJewelIcon", &DoubleDropMark::collectJewelIcon_);
    c.field("makePowerUpJewelIcon", &DoubleDropMark::makePowerUpJewelIcon_);
}

void DoubleDropMark::show(engine::GameEnum::SwitchType t) {
    const bool pieces = t == engine::GameEnum::SwitchType::collectJewelMission;
    collectJewelIcon_->setActive(pieces);
    makePowerUpJewelIcon_->setActive(!pieces);
}

}  // namespace game
