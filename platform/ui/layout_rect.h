// The rectangle of an interface element: held by anchors to the rectangle of its parent, and moving the
// object with them. Its measures are those of the parent's space, canvas pixels as a rule.
//
// Anchors are points of the parent's rectangle from (0, 0) at the lower left to (1, 1). Where the two anchors
// are the same, `size` is the element's size. Where they lie apart on an axis, the element stretches with its
// parent and `size` is what it is larger than the span between them: -40 leaves 20 free at each side.
#pragma once

#include "platform/scene/component.h"
#include "platform/scene/object.h"

namespace platform {

class LayoutRect : public Component {
    COMPONENT(LayoutRect, Component)
  public:
    Vec2 anchorMin() const { return anchorMin_; }
    Vec2 anchorMax() const { return anchorMax_; }
    void setAnchors(Vec2 min, Vec2 max);  // keeps anchored position and size as numbers
    Vec2 pivot() const { return pivot_; }
    void setPivot(Vec2 pivot);

    // The element's pivot from its place among the anchors. The object's local position follows it, and it
    // follows the object when that is moved by other means.
    Vec2 anchoredPosition() const;
    void setAnchoredPosition(Vec2 position);

    // What it measures now, whatever its anchors.
    Vec2 size() const { return size_; }
    void setSize(Vec2 size);
    float width() const { return size_.x; }
    float height() const { return size_.y; }
    // The number that templates write as `size`, see above.
    Vec2 sizeDelta() const { return sizeDelta_; }
    void setSizeDelta(Vec2 size);

    Rect rect() const;         // in the object's own space, around its pivot
    Rect worldBounds() const;  // the upright rectangle around it in world space
    bool containsWorldPoint(Vec3 point) const;

    // For the world: the object has a new parent.
    void parentChanged(Keep keep);

  private:
    friend class Canvas;
    void setFixedSize(Vec2 size);  // of a canvas, which has no anchors
    void refresh();                // from the parent's rectangle, for it and all below it
    Vec2 anchorPoint() const;

    Vec2 anchorMin_{0.5f, 0.5f};
    Vec2 anchorMax_{0.5f, 0.5f};
    Vec2 pivot_{0.5f, 0.5f};
    Vec2 sizeDelta_{100, 100};
    Vec2 size_{100, 100};
    Vec2 origin_;  // the place in the parent's space that the anchored position counts from
};

}  // namespace platform
