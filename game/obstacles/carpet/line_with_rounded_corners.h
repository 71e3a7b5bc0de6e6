// The picture of a roll carpet: cloth along a line of cells, round at its corners, with a roll at either end.
// It follows from the line alone, so that a level's editor shows carpets with the same template as the game.
#pragma once

#include <vector>

#include "platform/assets/asset.h"
#include "platform/drawing/renderer.h"

namespace game {

class LineWithRoundedCorners : public Renderer {
    COMPONENT(LineWithRoundedCorners, Renderer)
  public:
    // The line's cells as keys, from the head to the rear, and how many cells are rolled up at each end.
    void show(std::vector<int> jumpLine, float atHead = 0, float atRear = 0);
    Vec2 middle() const;

    Rect bounds() const override;
    void draw(Painter& painter) override;

  private:
    void place(Object* roll, float along, float towards) const;

    Picture picture_;  // a cell of the cloth, as it lies from left to right
    float width_ = 0.8f;
    Ref<Object> headBody_, rearBody_;  // the rolls, for a line that goes to the right
    std::vector<int> jumpLine_;
    float from_ = 0, to_ = 0;  // the cloth's ends, in cells along the line
};

// The point of a line so many cells after the middle of its first cell, also a little before that and behind
// its end.
Vec2 pointOnLine(const std::vector<int>& jumpLine, float along);

}  // namespace game
