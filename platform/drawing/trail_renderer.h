// The fading trail behind a moving object. It starts anew each time the object is shown.
#pragma once

#include <vector>

#include "platform/assets/asset.h"
#include "platform/drawing/renderer.h"

namespace platform {

class TrailRenderer : public Renderer {
    COMPONENT(TrailRenderer, Renderer)
  public:
    Picture picture;
    float life = 0.3f;           // seconds until a point of the trail is gone
    float width = 0.3f;          // at the object
    float endWidth = 0;          // at the end
    Color endColor{1, 1, 1, 0};  // multiplies the tint at the end
    bool emitting = true;        // false lets the rest fade away

    void clear();

    void onEnable() override;
    void onLateUpdate() override;
    Rect bounds() const override;
    void draw(Painter& painter) override;

  private:
    struct Point {
        Vec2 position;
        double time;
    };
    std::vector<Point> points_;  // oldest first
};

}  // namespace platform
