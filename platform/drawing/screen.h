// The one measure for pixels: the game sees a screen 1080 pixels wide and as high as the window's shape asks.
// The window only scales the picture. Touches, the safe area and all screen points use these pixels, y up.
#pragma once

#include "platform/base/geometry.h"

namespace platform {

class Screen {
  public:
    static Screen& shared();

    Vec2 size() const { return size_; }
    float width() const { return size_.x; }
    float height() const { return size_.y; }
    // The part that no camera hole or rounded corner covers.
    Rect safeArea() const;
    float topInset() const { return safeTop_; }  // height above it
    void setSafeInsets(float bottom, float top);

    // For the window: its size in its own pixels. Shapes wider than 3:4 or narrower than 9:21.6 get bars
    // beside or above the picture.
    void setWindowSize(int width, int height);
    // Where the picture lies in the window, in window pixels, y down.
    Rect windowArea() const { return windowArea_; }
    float windowPixelScale() const { return windowArea_.w / size_.x; }
    // Window pixels, y down, to screen pixels, y up.
    Vec2 fromWindow(Vec2 point) const;

  private:
    Vec2 size_{1080, 1920};
    Rect windowArea_{0, 0, 1080, 1920};
    float safeBottom_ = 0;
    float safeTop_ = 0;
};

}  // namespace platform
