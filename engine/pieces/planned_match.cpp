#include "engine/pieces/planned_match.h"

#include "engine/board/jewel_pool.h"
#include "engine/board/live_level.h"
#include "engine/pieces/jewel.h"

namespace engine {

void PlannedMatch::add(Jewel& piece) { pieces_.emplace_back(&piece); }

bool PlannedMatch::isWaiting() {
    if (isOver_) return false;
    const bool isOneGone = std::ranges::any_of(pieces_, [](const auto& piece) { return !piece; });
    const bool areAllThere =
        !isOneGone && pieces_.size() == size_ &&
        std::ranges::all_of(pieces_, [](const auto& piece) { return piece->fall.landed; });
    isOver_ = isOneGone || areAllThere || livePieces()->haveAllJewelsLanded();
    return !isOver_;
}

}  // namespace engine
