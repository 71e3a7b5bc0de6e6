/*
 * Gives a laid element its configuration, parent and position, then lists it on the live board;
 * empty entries go first, so they don't pile up there.
 */
#include "engine/board/laid_element.h"

#include "engine/board/live_level.h"
#include "engine/level/level_background_display.h"

namespace engine {

DESCRIBE(LaidElement) {}

void LaidElement::init(int c, int r, std::shared_ptr<ItemConfig> config) {
    itemConfig_ = std::move(config);
    object().setParent(LevelBackgroundDisplay::container());  // it appears with the board
    object().setPosition({float(c), float(r)});
    auto& laid = liveBoard().laidElements;
    std::erase_if(laid, [](const auto& one) { return !one; });
    laid.emplace_back(this);
}

}  // namespace engine
