#include "engine/board/cover.h"

#include "engine/board/board_state.h"
#include "engine/core/event_system.h"

namespace engine {

DESCRIBE(Cover) {}

void Cover::init(int c, int r, std::shared_ptr<ItemConfig> config) {
    LaidElement::init(c, r, std::move(config));
    column = c, row = r;
    BoardState::instance().setCover(c, r, this);
    restoreState();
}

void Cover::restoreState() {
    if (!itemConfig_) return;
    livesLeft = std::max(1, itemConfig_->savedState.getInt("HitLives", livesLeft));
    itemConfig_->savedState.clear();
}

SavedState Cover::stateData() const { return {{"HitLives", livesLeft}}; }

void Cover::onTouch() { EventSystem::instance().send("EVENT_TRIGGER_PHONE_VIBRATE", 2); }

void Cover::destroyCover() { BoardState::instance().setCover(column, row, nullptr); }

}  // namespace engine
