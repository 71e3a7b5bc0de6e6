// What a hit is worth in each cell of a board, by the goals of the level that are still open. The players
// that aim (aim.h) look at the board once before a move, and then add up what each possible move would hit.
//
// A hit on what counts for a goal is worth about 1. What only stands in the way is worth a little, and more
// when it shields something.
#pragma once

#include <array>

#include "engine/board/board.h"
#include "engine/core/piece_color.h"

namespace tools {

class CellWorth {
  public:
    using Index = engine::BoardView::Index;
    struct Hit {
        float matched = 0;      // the cell's own piece clears; without what its colour is worth
        float beside = 0;       // a match clears next to it
        float blast = 0;        // a power-up reaches it
        uint8_t colors = 0xff;  // of the matches that count next to it, a bit for each
        Index taker = 0;        // what lies in several cells takes one hit of each match or blast
        bool withstandsMissiles = false;
        bool lawn = false;  // which spreads from here
        float newLawn = 0;  // it may spread to here

        bool feels(engine::PieceColor color) const { return colors == 0xff || colors >> int(color) & 1; }
    };

    void look(engine::Board& board);

    const Hit& operator[](Index cell) const { return hits_[size_t(cell)]; }
    // Of one piece, wherever it clears.
    float ofColor(engine::PieceColor color) const { return colors_[size_t(color)]; }

    // All that the goals still ask for.
    float work() const { return work_; }

  private:
    void weighGoals(const engine::Board& board);
    void weighColors(const engine::Board& board);
    void lookAt(const engine::Board& board, engine::Cell cell);
    void lookAtPiece(engine::Jewel& piece, Hit& hit);
    void addWays(const engine::Board& board);
    void addShields(const engine::BoardView& board);

    float weightOf(engine::GameEnum::TargetType target) const { return goals_[size_t(target)]; }
    float weightOf(const engine::ItemConfig& item) const;

    std::array<Hit, engine::BoardView::size> hits_;
    std::array<float, engine::enumMembers<engine::PieceColor>.size()> colors_;
    // Of a hit, by GameEnum::ItemType, and by GameEnum::TargetType: 0 for what the level doesn't want any
    // more.
    static constexpr size_t itemKinds = 160, goalKinds = 128;
    std::array<float, itemKinds> items_;
    std::array<float, goalKinds> goals_;
    float work_ = 0;
};

}  // namespace tools
