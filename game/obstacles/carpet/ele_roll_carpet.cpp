#include "game/obstacles/carpet/ele_roll_carpet.h"

#include "engine/core/item_type.h"
#include "game/element_rules/missile_kind.h"
#include "game/obstacles/carpet/roll_carpet_handle.h"

namespace game {

using namespace engine;

DESCRIBE(EleRollCarpet) { c.field("alone", &EleRollCarpet::alone_); }

// They see the ends, and so does the hammer.
static const MissileKind missiles({GameEnum::itemType::RollCarpet}, [](const EleBase& element) {
    const auto& cell = static_cast<const EleRollCarpet&>(element);
    return cell.carpet() && cell.carpet()->isEnd(cell) ? cell.carpet()->rollsLeft() : 0;
});

void EleRollCarpet::Join(RollCarpetHandle& carpet) {
    carpet_ = &carpet;
    if (alone_) alone_->setActive(false);
}

void EleRollCarpet::OnHit(const BlockHit& hit) {
    if (carpet_ && carpet_->isEnd(*this) && TakesHit(hit)) carpet_->RollUp(*this);
}

void EleRollCarpet::Free() { BreakUp(-1); }

void EleRollCarpet::OnTouch() {
    EleCrate::OnTouch();
    if (carpet_) carpet_->Stir();
}

}  // namespace game
