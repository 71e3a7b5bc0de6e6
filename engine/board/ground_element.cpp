#include "engine/board/board_state.h"
#include "engine/board/ground_element.h"
#include "platform/scene/world.h"

namespace engine {

DESCRIBE(GroundElement) {}

void GroundElement::init(int c, int r, std::shared_ptr<ItemConfig> pItemConfig) {
    LaidElement::init(c, r, std::move(pItemConfig));
    column = c, row = r;
    itemType = itemConfig_->itemType;
    BoardState::instance().setUnderGround(c, r, this);
    readState(itemConfig_->saveData);
}

void GroundElement::leaveGround() {
    livesLeft = 0;
    BoardState::instance().setUnderGround(column, row, nullptr);
    destroy(&object());
}

}  // namespace engine
