#include "game/obstacles/falling/ele_two_states.h"

#include "engine/core/item_type.h"
#include "game/element_rules/elements.h"
#include "game/element_rules/turn_step.h"

namespace game {

using namespace engine;
using GameEnum::ItemType;

DESCRIBE(EleTwoStates) {
    c.field("onLook", &EleTwoStates::onLook_).field("offLook", &EleTwoStates::offLook_);
}

namespace {

template <ItemType type>
bool areThere() {
    return !Elements::instance().all<EleTwoStates>(type).empty();
}
template <ItemType type>
Sequence takeTurns(Component&) {
    for (EleTwoStates* one : Elements::instance().all<EleTwoStates>(type)) one->afterMove();
    co_return;
}

const TurnStep bags(TurnStep::Place::catBackpacks, &areThere<ItemType::CATBAG>, &takeTurns<ItemType::CATBAG>);
const TurnStep lanterns(TurnStep::Place::jellyFish, &areThere<ItemType::JELLY_FISH>,
                        &takeTurns<ItemType::JELLY_FISH>);

}  // namespace

void EleTwoStates::setOn(bool on) {
    on_ = on;
    if (onLook_) onLook_->setActive(on);
    if (offLook_) offLook_->setActive(!on);
}

// As it comes onto the board.
void EleTwoStates::onSetHitPoints(int points, bool beHit, const BeHitInfo&) {
    if (points < 1 || beHit || !itemConfig()) return;
    Elements::instance().add(itemConfig()->itemType, *this);
    setOn(beginsOn());
}

SavedState EleTwoStates::stateData() const {
    SavedState state = EleDropBlock::stateData();
    state.set("on", on_);
    return state;
}

void EleTwoStates::readState(const SavedState& state) {
    EleDropBlock::readState(state);
    setOn(state.getBool("on", on_));
}

}  // namespace game
