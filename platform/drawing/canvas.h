// The ground of interface elements, and a place of their own in the drawing order.
//
// A canvas that fills the camera's view lies below the camera's object in the tree, at depth 0, and is scaled
// so that everything in it is measured in canvas pixels: the world positions of its elements are always
// right, wherever the camera goes. One that fills the screen lies over everything and belongs to no camera
// (scene transitions). One that fills nothing only changes the drawing order of the object it is on, and may
// be added and removed at any time.
#pragma once

#include "platform/drawing/renderer.h"

namespace platform {

class Camera;

class Canvas : public DrawnPart {
    COMPONENT(Canvas, DrawnPart)
  public:
    enum class Fills : uint8_t { nothing, view, screen };
    Fills fills = Fills::nothing;

    // Where it stands among everything else in the world. A canvas inside another one is drawn in the other's
    // order unless overrideSorting is set.
    bool overrideSorting = false;
    SortingLayer layer = SortingLayer::Default;
    int order = 0;

    // Canvas pixels: the screen has the reference width (match 0), the reference height (match 1), or lies
    // between.
    Vec2 referenceSize() const { return referenceSize_; }
    void setReferenceSize(Vec2 size);
    float match() const { return match_; }
    void setMatch(float match);
    Vec2 size() const;         // in canvas pixels
    float pixelScale() const;  // screen pixels for one canvas pixel
    Camera* camera() const;    // none when it belongs to no camera

    // From a point of the screen to the world position of an element there.
    Vec3 screenToWorld(Vec2 screen) const;
    Vec2 worldToScreen(Vec3 world) const;

    // The canvas that an object's elements are drawn in: the nearest one on it or above it; none outside
    // canvases.
    static Canvas* of(const Object& object);
    // The one that gives it its pixels: the nearest above it that fills something.
    static Canvas* rootOf(const Object& object);

    // A canvas that fills the screen is seen as if by a camera of this half-height at the world's origin.
    static constexpr float screenHalfHeight = 5;

    Role role() const override { return Role::canvas; }
    void onEnable() override;
    void onDisable() override;
    void onLateUpdate() override;
    void onParentChanged(Keep keep) override;

    // Places it anew. Called whenever the screen's shape or the camera's height changes.
    void fit();
    static void fitAll();

  private:
    Vec2 referenceSize_{1080, 1920};
    float match_ = 0;
};

}  // namespace platform
