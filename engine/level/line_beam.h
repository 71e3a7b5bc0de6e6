// The beam of a line power-up: two halves that run outwards from the piece until the sweep that clears the
// cells reports their end.
#pragma once

#include "engine/core/cell.h"
#include "platform/motion/clip_player.h"

namespace engine {

constexpr double lineStepTime = 0.05888;  // in which a line gets from cell to cell

class LineBeam : public Component {
    COMPONENT(LineBeam, Component)
  public:
    // A side's way ends at this cell; the sweep may report it again with each further step. `right` is the
    // side of higher columns or rows.
    void stopAt(bool right, Cell cell);

    void onEnable() override { leftHit_ = rightHit_ = false; }

  private:
    Sequence crash(Ref<ClipPlayer> half);

    // Each with the clips "run" and "crash".
    Ref<ClipPlayer> leftClip_, rightClip_;
    bool leftHit_ = false, rightHit_ = false;
};

}  // namespace engine
