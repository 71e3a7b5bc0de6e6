#include "game/ui/goods/double_drop_mark.h"

#include "engine/core/enum_facts.h"
#include "engine/core/run_state.h"
#include "engine/core/switch_type.h"
#include "platform/base/log.h"
#include "platform/drawing/image.h"

namespace game {

DESCRIBE(DoubleDropMark) {
    c.field("collectJewelIcon", &DoubleDropMark::collectJewelIcon_);
    c.field("makePowerUpJewelIcon", &DoubleDropMark::makePowerUpJewelIcon_);
}

void DoubleDropMark::show(engine::GameEnum::SwitchType t) {
    const bool pieces = t == engine::GameEnum::SwitchType::collectJewelMission;
    collectJewelIcon_->setActive(pieces);
    collectJewelIcon_->get<Image>()->picture =
        Picture(concat("jewels_", engine::colorName(engine::RunState::collectJewelActivityColor)));
    makePowerUpJewelIcon_->setActive(!pieces);
}

}  // namespace game
