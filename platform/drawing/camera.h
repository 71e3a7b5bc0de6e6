// Looks straight at the world from its object's position. Canvases placed below the camera's object in the
// tree fill its view (see canvas.h). The game has one at a time in nearly every scene.
#pragma once

#include <string>
#include <vector>

#include "platform/scene/object.h"

namespace platform {

class Camera : public Component {
    COMPONENT(Camera, Component)
  public:
    int order = 0;                          // several cameras are drawn from the lowest to the highest
    std::vector<std::string> hiddenLayers;  // view layers of objects that it doesn't show
    Vec2 shake;                             // moves what is outside canvases, at drawing only; in world units

    // Half of the height that it shows, in world units.
    float halfHeight() const { return halfHeight_; }
    void setHalfHeight(float halfHeight);
    float aspect() const;  // width / height of the screen
    Rect view() const;     // what it shows, in world space

    // Screen points are in the game's pixels, y up; world points lie at depth 0. A viewport point counts from
    // (0, 0) at the lower left to (1, 1).
    Vec3 screenToWorld(Vec2 screen) const;
    Vec2 worldToScreen(Vec3 world) const;
    Vec3 viewportToWorld(Vec2 viewport) const;

    // The first acting camera, or none.
    static Camera* main();
    // All acting ones, in the order in which they draw.
    static const std::vector<Camera*>& all();

    void onEnable() override;
    void onDisable() override;

  private:
    float halfHeight_ = 5;
};

}  // namespace platform
