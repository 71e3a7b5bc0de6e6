#include "engine/board/board_state.h"
#include "engine/board/ground_element.h"
#include "platform/scene/world.h"

namespace engine {

DESCRIBE(GroundElement) {}

void GroundElement::init(int c, int r, std::shared_ptr<ItemConfig> config) {
    LaidElement::init(c, r, std::move(config));
    column = c, row = r;
    itemType = itemConfig_->itemType;
    BoardState::instance().setGround(c, r, this);
    readState(itemConfig_->savedState);
}

void GroundElement::leaveGround() {
    livesLeft = 0;
    BoardState::instance().setGround(column, row, nullptr);
    destroy(&object());
}

}  // namespace engine
