#include "engine/board/block.h"

#include "engine/board/live_level.h"
#include "engine/core/item_type.h"
#include "engine/core/vibration.h"

namespace engine {

using GameEnum::ItemType;

DESCRIBE(Block) {}

void Block::onTouch() { vibrate(); }

void Block::readState(const SavedState& state) {
    livesLeft = state.getInt("HitLives", livesLeft);
    hitPoints = state.getInt("HitPoints", hitPoints);
}

std::vector<ItemConfig::FootprintCell> Block::footprintOf(const ItemConfig&) const { return {}; }

SavedState Block::stateData() const { return {{"HitLives", livesLeft}, {"HitPoints", hitPoints}}; }

bool Block::canBeDestroyed() const {
    return itemType != ItemType::trophy && itemType != ItemType::mole && itemType != ItemType::pufferfish &&
           itemType != ItemType::shark;
}

bool Block::inView() const { return inViewOfTallLevel && !liveBoard().isHidden(column, row); }

}  // namespace engine
