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
    // Templates write `anchors` as two numbers for a point, or as four for the lower left and upper right
    // ones.
    struct Anchors {
        Vec2 min{0.5f, 0.5f};
        Vec2 max{0.5f, 0.5f};
        bool operator==(const Anchors&) const = default;
    };
    Anchors anchors() const { return anchors_; }
    void setAnchors(Vec2 min, Vec2 max) { changeAnchors({min, max}); }  // anchored position and size stay
    Vec2 pivot() const { return pivot_; }
    void setPivot(Vec2 pivot);

    // The element's pivot from its place among the anchors; templates write it as `position`. The object's
    // local position follows it, and it follows the object when that is moved by other means.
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

  private:
    friend class Canvas;
    void onAttach() override;
    void onParentChanged(Keep keep) override;
    void changeAnchors(Anchors anchors);
    void setFixedSize(Vec2 size);  // of a canvas, which has no anchors
    void refresh();                // from the parent's rectangle
    void refreshChildren();
    Vec2 span() const;  // between its anchors
    Vec2 anchorPoint() const;

    Anchors anchors_;
    Vec2 pivot_{0.5f, 0.5f};
    Vec2 sizeDelta_{100, 100};
    Vec2 size_{100, 100};
    Vec2 origin_;  // the place in the parent's space that the anchored position counts from
};

}  // namespace platform
