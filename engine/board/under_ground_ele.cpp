#include "engine/board/under_ground_ele.h"

#include "engine/board/board_state.h"
#include "platform/scene/world.h"

namespace engine {

DESCRIBE(UnderGroundEle) {}

void UnderGroundEle::init(int c, int r, std::shared_ptr<ItemConfig> pItemConfig) {
    LaidEle::init(c, r, std::move(pItemConfig));
    column = c, row = r;
    itemType = itemConfig_->itemType;
    BoardState::instance().setUnderGround(c, r, this);
    readState(itemConfig_->saveData);
}

void UnderGroundEle::leaveGround() {
    livesLeft = 0;
    BoardState::instance().setUnderGround(column, row, nullptr);
    destroy(&object());
}

}  // namespace engine
