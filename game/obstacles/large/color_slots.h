// What a large obstacle has in several colours: jars on a shelf, batteries of a windmill. A match beside it
// takes one of its colour, and then that colour pauses for a moment.
#pragma once

#include <array>
#include <optional>
#include <span>
#include <vector>

#include "engine/board/block.h"
#include "engine/core/piece_color.h"

namespace game {

struct ColorSlot {
    engine::PieceColor color = engine::PieceColor::none;
    bool done = false;  // taken, or empty from the start
};

class ColorSlots {
  public:
    std::vector<ColorSlot> all;

    void fill(std::span<const engine::PieceColor> colors);  // NONE for an empty one
    int left() const;
    std::vector<engine::PieceColor> colorsLeft() const;

    std::optional<size_t> first() const;  // of those left
    // The first one left of the piece's colour. A piece without a colour counts as blue.
    std::optional<size_t> match(const engine::BlockHit& hit);
    void pass(float seconds);

    // In a save, each under a name of its own: whether it is done.
    using Name = std::string (*)(size_t slot);
    void write(engine::SavedState& state, Name name) const;
    void read(const engine::SavedState& state, Name name);

  private:
    std::array<float, 6> pauses_{};  // of each colour
};

}  // namespace game
