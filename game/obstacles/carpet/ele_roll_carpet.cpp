#include "game/obstacles/carpet/ele_roll_carpet.h"

#include "engine/core/item_type.h"
#include "game/element_rules/missile_kind.h"
#include "game/obstacles/carpet/roll_carpet.h"

namespace game {

using namespace engine;

DESCRIBE(EleRollCarpet) { c.field("alone", &EleRollCarpet::alone_); }

// They see the ends, and so does the hammer.
static const MissileKind missiles({GameEnum::ItemType::RollCarpet}, [](const EleBase& element) {
    const auto& cell = static_cast<const EleRollCarpet&>(element);
    return cell.carpet() && cell.carpet()->isEnd(cell) ? cell.carpet()->rollsLeft() : 0;
});

void EleRollCarpet::join(RollCarpet& carpet) {
    carpet_ = &carpet;
    if (alone_) alone_->setActive(false);
}

void EleRollCarpet::onHit(const BlockHit& hit) {
    if (carpet_ && carpet_->isEnd(*this) && takesHit(hit)) carpet_->rollUp(*this);
}

void EleRollCarpet::free() { breakUp(-1); }

void EleRollCarpet::onTouch() {
    EleCrate::onTouch();
    if (carpet_) carpet_->stir();
}

}  // namespace game
