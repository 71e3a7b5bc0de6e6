#include "engine/board/ground_element.h"

#include "engine/board/live_level.h"
#include "platform/scene/world.h"

namespace engine {

DESCRIBE(GroundElement) {}

void GroundElement::init(int c, int r, std::shared_ptr<ItemConfig> config) {
    LaidElement::init(c, r, std::move(config));
    column = c, row = r;
    itemType = itemConfig_->itemType;
    liveBoard().setGround(c, r, this);
    readState(itemConfig_->savedState);
}

void GroundElement::leaveGround() {
    livesLeft = 0;
    liveBoard().setGround(column, row, nullptr);
    destroy(&object());
}

}  // namespace engine
