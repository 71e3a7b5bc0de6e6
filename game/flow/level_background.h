// The picture behind a level: that of its stretch of the map, one of its own for hard levels, and another for
// levels without end. It is as wide as the screen.
#pragma once

#include "platform/drawing/image.h"

namespace game {

class LevelBackground : public Component {
    COMPONENT(LevelBackground, Component)
  public:
    void onCreate() override;
    void onUpdate() override;

  private:
    float width_ = 0;  // of the canvas that it fits
    Ref<Image> image_;
    Picture ofLoopLevels_;
};

}  // namespace game
