// A window onto something larger that the player drags about. The window is the rectangle of the content's
// parent; a ClipArea there cuts off what lies outside. Code may move the content itself at any time.
//
//   <object name="List" size="900 1200">
//     <ClipArea/><Image color="#00000000"/><ScrollView content="@Rows"/>
//     <object name="Rows" anchors="0 1 1 1" pivot="0.5 1" size="0 0">
//       <ColumnLayout spacing="12"/><FitToContent width="false"/>
#pragma once

#include "platform/scene/binding.h"
#include "platform/scene/listeners.h"
#include "platform/ui/pointer.h"

namespace platform {

class ScrollView : public PointerTarget {
    COMPONENT(ScrollView, PointerTarget)
  public:
    Ref<Object> content;
    bool horizontal = false;
    bool vertical = true;
    bool inertia = true;     // it glides on after a drag
    bool elastic = true;     // it can be pulled beyond its ends and comes back
    float slowing = 0.135f;  // the share of its speed that is left after a second of gliding

    // Which part shows: (0, 0) for the left and lower ends, (1, 1) for the right and upper ones.
    Vec2 position() const;
    void setPosition(Vec2 position);
    float horizontalPosition() const { return position().x; }
    void setHorizontalPosition(float x) { setPosition({x, position().y}); }
    float verticalPosition() const { return position().y; }
    void setVerticalPosition(float y) { setPosition({position().x, y}); }

    // Of the content, in units of its parent a second.
    Vec2 velocity() const { return velocity_; }
    void setVelocity(Vec2 velocity) { velocity_ = velocity; }
    bool dragging() const { return dragging_; }

    // Once a frame in which the content moved, whoever moved it, with the position.
    Listeners<Vec2> moved;
    // For whoever turns pages: at the end the velocity is still that of the drag, and content may be given a
    // tween after `inertia` was switched off.
    Listeners<> dragBegan;
    Listeners<> dragEnded;

    void onEnable() override;
    void onDisable() override;
    void onLateUpdate() override;
    void onPressInside(const PointerEvent& event) override;
    bool onDragBegin(const PointerEvent& event) override;
    void onDrag(const PointerEvent& event) override;
    void onDragEnd(const PointerEvent& event) override;

  protected:
    // Drags on from here, without a jump.
    void holdAt(const PointerEvent& event);

  private:
    struct Space {
        Rect window, content;  // both in the space of the content's parent
    };
    bool measure(Space& space) const;
    Vec2 excess(const Space& space) const;  // how far the content must move to lie within its ends
    void glide(const Space& space);
    void moveBy(Vec2 way);

    Vec2 velocity_;
    Vec2 grip_;  // from the pointer to the content, both in the content's parent
    Vec2 last_;  // where the content was a frame ago
    bool dragging_ = false;
};

}  // namespace platform
