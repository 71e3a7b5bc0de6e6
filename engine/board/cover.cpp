#include "engine/board/cover.h"

#include "engine/board/live_level.h"
#include "engine/core/vibration.h"

namespace engine {

DESCRIBE(Cover) {}

void Cover::init(int c, int r, std::shared_ptr<ItemConfig> config) {
    LaidElement::init(c, r, std::move(config));
    column = c, row = r;
    liveBoard().setCover(c, r, this);
    restoreState();
}

void Cover::restoreState() {
    if (!itemConfig_) return;
    livesLeft = std::max(1, itemConfig_->savedState.getInt("HitLives", livesLeft));
    itemConfig_->savedState.clear();
}

SavedState Cover::stateData() const { return {{"HitLives", livesLeft}}; }

void Cover::onTouch() { vibrate(); }

void Cover::destroyCover() { liveBoard().setCover(column, row, nullptr); }

}  // namespace engine
