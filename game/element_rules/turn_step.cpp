#include "game/element_rules/turn_step.h"

#include <algorithm>
#include <vector>

namespace game {

namespace {

std::vector<const TurnStep*>& steps() {
    static std::vector<const TurnStep*> all;
    return all;
}

}  // namespace

TurnStep::TurnStep(Place place, bool (*needed)(), Sequence (*run)(Component&))
    : place_(place), needed_(needed), run_(run) {
    const auto later =
        std::ranges::find_if(steps(), [place](const TurnStep* s) { return s->place_ > place; });
    steps().insert(later, this);
}

std::span<const TurnStep* const> TurnStep::all() { return steps(); }

bool TurnStep::anyNeeded(bool playerMoved) {
    return std::ranges::any_of(steps(), [=](const TurnStep* step) { return step->needed(playerMoved); });
}

}  // namespace game
