#include "engine/board/ele_cover_base.h"

#include "engine/board/board_state.h"
#include "engine/core/event_system.h"

namespace engine {

DESCRIBE(EleCoverBase) {}

void EleCoverBase::init(int c, int r, std::shared_ptr<ItemConfig> pItemConfig) {
    LaidEle::init(c, r, std::move(pItemConfig));
    column = c, row = r;
    BoardState::instance().setCover(c, r, this);
    restoreState();
}

void EleCoverBase::restoreState() {
    if (!itemConfig_) return;
    livesLeft = std::max(1, itemConfig_->saveData.getInt("HitLives", livesLeft));
    itemConfig_->saveData.clear();
}

SavedState EleCoverBase::stateData() const { return {{"HitLives", livesLeft}}; }

void EleCoverBase::onTouch() { EventSystem::instance().send("EVENT_TRIGGER_PHONE_VIBRATE", 2); }

void EleCoverBase::onHit(bool) { isButterflyTarget = false; }

void EleCoverBase::destroyCover() { BoardState::instance().setCover(column, row, nullptr); }

}  // namespace engine
