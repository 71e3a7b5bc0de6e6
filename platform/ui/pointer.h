// Presses, clicks and drags on interface elements, by finger or mouse. They go to the topmost element under
// the pointer: to the first object from it up the tree that has a component which takes them. Only the board
// reads fingers directly (platform/input/input.h).
#pragma once

#include <vector>

#include "platform/input/input.h"
#include "platform/scene/object.h"

namespace platform {

struct PointerEvent {
    int64_t pointer = 0;  // tells fingers apart; the mouse is 0
    MouseButton button = MouseButton::left;
    Vec2 position;       // screen pixels, y up
    Vec2 pressPosition;  // where it went down

    // Where it is in an interface element's own space.
    Vec2 in(const Object& object) const;
    // The topmost element there now, or none.
    Object* under() const;
};

// Base of everything that answers pointers. All acting components of the object that takes an event get it.
class PointerTarget : public Component {
    COMPONENT(PointerTarget, Component)
  public:
    // Of every press on it or on anything below it, whoever takes it.
    virtual void onPressInside(const PointerEvent&) {}

    // True takes the press: its release and its click come here and nowhere else.
    virtual bool onPress(const PointerEvent&) { return false; }
    // Wherever that happens; also when somebody else begins to drag, and then no click follows.
    virtual void onRelease(const PointerEvent&) {}
    // Released over the object that took the press.
    virtual void onClick(const PointerEvent&) {}

    // The pointer has moved away from where it went down. True takes the drag; until somebody does, each
    // movement asks again.
    virtual bool onDragBegin(const PointerEvent&) { return false; }
    virtual void onDrag(const PointerEvent&) {}
    virtual void onDragEnd(const PointerEvent&) {}
};

// Closes an object and all below it to pointers.
class InputBlock : public Component {
    COMPONENT(InputBlock, Component)
  public:
    // Whether presses reach what lies behind; otherwise they end here.
    bool letThrough = false;
};
bool closedToPointers(const Object& object);

// What lies under this point of the screen, the topmost first.
std::vector<Object*> objectsUnder(Vec2 screen);

// Follows every finger and mouse button from its press to its release; a step of the frame loop.
class Pointers {
  public:
    static Pointers& shared();

    // How far a pointer moves before it drags, in screen pixels.
    static constexpr float dragDistance = 16;

    void update();
    // The object that took the latest press, or none.
    Object* lastPressed() const { return lastPressed_.get(); }
    void clear();

  private:
    struct Press {
        PointerEvent event;
        Ref<Object> touched;  // the topmost element
        std::vector<Ref<PointerTarget>> pressed, dragged;
        bool far = false;   // it left the place of the press
        bool over = false;  // released
    };
    void press(int64_t pointer, MouseButton button, Vec2 position);
    void move(Press& press, Vec2 position);
    void release(Press& press, Vec2 position, bool clicks = true);
    void beginDrag(Press& press);
    Press* find(int64_t pointer, MouseButton button);

    std::vector<Press> presses_;
    Ref<Object> lastPressed_;
};

}  // namespace platform
