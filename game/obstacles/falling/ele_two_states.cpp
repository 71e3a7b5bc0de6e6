#include "game/obstacles/falling/ele_two_states.h"

#include "engine/core/item_type.h"
#include "game/element_rules/ele_manager.h"
#include "game/element_rules/turn_step.h"

namespace game {

using namespace engine;
using GameEnum::itemType;

DESCRIBE(EleTwoStates) { c.field("On", &EleTwoStates::On_).field("Off", &EleTwoStates::Off_); }

namespace {

template <itemType type>
bool areThere() {
    return !EleManager::Instance().all<EleTwoStates>(type).empty();
}
template <itemType type>
Sequence takeTurns(Component&) {
    for (EleTwoStates* one : EleManager::Instance().all<EleTwoStates>(type)) one->afterMove();
    co_return;
}

const TurnStep bags(TurnStep::Place::catBackpacks, &areThere<itemType::CATBAG>, &takeTurns<itemType::CATBAG>);
const TurnStep lanterns(TurnStep::Place::jellyFish, &areThere<itemType::JELLY_FISH>,
                        &takeTurns<itemType::JELLY_FISH>);

}  // namespace

void EleTwoStates::setOn(bool on) {
    on_ = on;
    if (On_) On_->setActive(on);
    if (Off_) Off_->setActive(!on);
}

// As it comes onto the board.
void EleTwoStates::OnSetHitPoint(int points, bool beHit, const BeHitInfo&) {
    if (points < 1 || beHit || !itemConfig()) return;
    EleManager::Instance().Add(itemConfig()->itemType, *this);
    setOn(beginsOn());
}

SavedState EleTwoStates::GetStateData() const {
    SavedState state = EleDropBlock::GetStateData();
    state.set("on", on_);
    return state;
}

void EleTwoStates::SetStateData(const SavedState& state) {
    EleDropBlock::SetStateData(state);
    setOn(state.getBool("on", on_));
}

}  // namespace game
