// What stays bright while a lesson darkens everything else: cells of the board, and parts of the interface,
// which can be pressed there.
#pragma once

#include <span>
#include <vector>

#include "engine/core/cell.h"
#include "platform/drawing/dimmer.h"

namespace game {

// A part of the bright area, in cells. The area's corners are round, its inner ones aren't.
struct LitPart {
    Rect rect;
    bool round;
};
// Few rectangles that cover exactly these cells, each of which may come several times.
std::vector<LitPart> litParts(std::vector<engine::Cell> cells);

class Spotlight {
  public:
    void light(const std::vector<engine::Cell>& cells);
    void light(Object& element);
    void clear();

    bool empty() const { return holes_.empty(); }
    Rect area() const { return area_; }  // around all of it, in the world

  private:
    void add(DimmerHole& hole, Rect bounds);

    Rect area_;
    std::vector<Ref<DimmerHole>> holes_;
    std::vector<Ref<Object>> made_;  // that only carry one
};

}  // namespace game
