// A roll carpet on the board. It owns its line of cells, which begins as one of the level's jump lines, and
// rolls up by a cell from the end that was hit. Two cells are the last of it: then it counts for its target.
#pragma once

#include <array>
#include <map>
#include <vector>

#include "game/obstacles/carpet/carpet_cell.h"
#include "game/obstacles/carpet/line_with_rounded_corners.h"

namespace game {

class RollCarpet : public Component {
    COMPONENT(RollCarpet, Component)
  public:
    // What is left of the lines of all carpets, by their numbers.
    static std::map<int, std::vector<int>> headJumpLine();

    void lay(std::vector<int> jumpLine);
    const std::vector<int>& jumpLine() const { return jumpLine_; }  // cell keys from the head to the rear
    int rollsLeft() const;  // until it is collected, besides those that it owes already
    bool isEnd(const CarpetCell& cell) const;

    void rollUp(const CarpetCell& end);
    void stir() const;  // it was touched

  private:
    struct End {
        int hits = 0;      // that it hasn't followed yet
        float rolled = 0;  // of its cell
        SequenceHandle rolling;
    };
    End& head() { return ends_[0]; }
    Sequence roll(End& end);
    Sequence collect();
    void show() const;

    std::vector<int> jumpLine_;
    std::array<End, 2> ends_;
    int underWay_ = 0;  // ends that are between two cells
    bool hasCollected_ = false;
    Ref<LineWithRoundedCorners> line_;
    Ref<Object> headBody_, rearBody_, flyTarget_;
};

}  // namespace game
