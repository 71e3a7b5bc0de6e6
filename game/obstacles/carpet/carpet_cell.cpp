#include "game/obstacles/carpet/carpet_cell.h"

#include "game/element_rules/missile_kind.h"
#include "game/obstacles/carpet/roll_carpet.h"
#include "items/rollCarpet_type.h"

namespace game {

using namespace engine;

DESCRIBE(CarpetCell) { c.field("alone", &CarpetCell::alone_); }

// They see the ends, and so does the hammer.
static const MissileKind missiles({ItemTypes::rollCarpet}, [](const Element& element) {
    const auto& cell = static_cast<const CarpetCell&>(element);
    return cell.carpet() && cell.carpet()->isEnd(cell) ? cell.carpet()->rollsLeft() : 0;
});

void CarpetCell::join(RollCarpet& carpet) {
    carpet_ = &carpet;
    if (alone_) alone_->setActive(false);
}

void CarpetCell::onHit(const BlockHit& hit) {
    if (carpet_ && carpet_->isEnd(*this) && takesHit(hit)) carpet_->rollUp(*this);
}

void CarpetCell::free() { breakUp(-1); }

void CarpetCell::onTouch() {
    Crate::onTouch();
    if (carpet_) carpet_->stir();
}

}  // namespace game
