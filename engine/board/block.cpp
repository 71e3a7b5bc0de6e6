#include "engine/board/block.h"

#include "engine/board/live_level.h"
#include "engine/core/vibration.h"
#include "items/mole_type.h"
#include "items/pufferfish_type.h"
#include "items/shark_type.h"
#include "items/trophy_type.h"

namespace engine {

DESCRIBE(Block) {}

void Block::onTouch() { vibrate(); }

void Block::readState(const SavedState& state) {
    livesLeft = state.getInt("HitLives", livesLeft);
    hitPoints = state.getInt("HitPoints", hitPoints);
}

std::vector<ItemConfig::FootprintCell> Block::footprintOf(const ItemConfig&) const { return {}; }

SavedState Block::stateData() const { return {{"HitLives", livesLeft}, {"HitPoints", hitPoints}}; }

bool Block::canBeDestroyed() const {
    return itemType != ItemTypes::trophy && itemType != ItemTypes::mole &&
           itemType != ItemTypes::pufferfish && itemType != ItemTypes::shark;
}

bool Block::inView() const { return inViewOfTallLevel && !liveBoard().isHidden(column, row); }

}  // namespace engine
