#include "engine/board/block.h"

#include "engine/board/kw_map_data.h"
#include "engine/core/event_system.h"
#include "engine/core/item_type.h"

namespace engine {

using GameEnum::itemType;

DESCRIBE(Block) {}

void Block::OnTouch() { EventSystem::Instance().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2); }

void Block::SetStateData(const SavedState& state) {
    HitLives = state.getInt("HitLives", HitLives);
    HitPoints = state.getInt("HitPoints", HitPoints);
}

SavedState Block::GetStateData() const { return {{"HitLives", HitLives}, {"HitPoints", HitPoints}}; }

bool Block::CanBeDestroy() const {
    return itemType != itemType::HITJEWELCREATER && itemType != itemType::MOLE &&
           itemType != itemType::PUFFER && itemType != itemType::SHARK;
}

bool Block::inView() const { return inView_mulDiaply && !KwMapData::Instance().isHidden(column, row); }

}  // namespace engine
