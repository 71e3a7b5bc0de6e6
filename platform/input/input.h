// Fingers, mouse and keys, as each frame of the game sees them. The window and the test driver add what
// happened; the frame loop hands it out so that nothing is lost or seen twice: of each finger, button and key
// a frame shows one step at most, a press, a movement or a release, however many frames a picture takes.
//
// The board asks here; interface elements get pointer events instead (platform/ui/pointer.h).
#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/geometry.h"

union SDL_Event;

namespace platform {

enum class TouchPhase : uint8_t { began, moved, resting, ended };

struct Touch {
    int64_t finger;
    Vec2 position;  // in the game's pixels, y up
    TouchPhase phase;
};

enum class MouseButton : uint8_t { left, right, middle };

// Numbered by their place on the keyboard; those without a name here are found by keyNamed().
enum class Key : uint16_t { none = 0, enter = 40, back = 41, backspace = 42, space = 44 };
std::optional<Key> keyNamed(std::string_view name);  // "Back", "Left", "A", "F1"

struct InputEvent {
    enum class Kind : uint8_t {
        fingerDown,
        fingerMove,
        fingerUp,
        mouseDown,
        mouseMove,
        mouseUp,
        keyDown,
        keyUp,
        typed
    };
    Kind kind;
    int64_t id = 0;         // finger, button or key
    Vec2 position;          // of fingers and the mouse
    std::string text = {};  // that was typed
};

class Input {
  public:
    static Input& shared();

    // Fingers on the screen, in the order in which they came. One that left is still there in that frame,
    // with the phase `ended`. The mouse isn't among them.
    std::span<const Touch> touches() const;
    int touchCount() const { return int(touches_.size()); }

    Vec2 mousePosition() const { return mouse_; }
    bool isDown(MouseButton button) const { return buttons_[int(button)].down; }
    bool wentDown(MouseButton button) const { return buttons_[int(button)].went(true); }
    bool wentUp(MouseButton button) const { return buttons_[int(button)].went(false); }

    bool isDown(Key key) const;
    bool wentDown(Key key) const;
    bool wentUp(Key key) const;
    // What the player wrote in this frame, by whatever keyboard: letters, '\b' for each one to be taken back
    // and '\n' for the end.
    const std::string& typed() const { return typed_; }
    // Shows and hides the keyboard of devices that have none of their own.
    static void setWriting(bool writing);

    // The player wants to go back: Escape, or the button that some devices have.
    bool backWentDown() const { return wentDown(Key::back); }

    // What happened, in order. Nothing of it shows before the next frame.
    void add(const InputEvent& event);
    // The same for an event of the window system; others are ignored, and so are the mouse events that it
    // makes up for fingers.
    void add(const SDL_Event& event);

    // Another window took the keyboard, and what is let go there isn't heard: nothing is held any more, and
    // nothing was let go either, so that no button is clicked.
    void letGo();

    // For the frame loop and for tests.
    void takeFrame();
    void clear();

  private:
    struct Switch {
        bool down = false;
        bool changed = false;  // in this frame
        bool went(bool way) const { return changed && down == way; }
    };
    struct KeyState {
        Key key;
        Switch state;
    };
    bool show(const InputEvent& event);  // false when this frame has shown enough of it
    bool showFinger(const InputEvent& event);
    bool showMouse(const InputEvent& event);
    bool showKey(const InputEvent& event);
    const Switch* find(Key key) const;

    std::deque<InputEvent> waiting_;
    std::vector<Touch> touches_;
    Vec2 mouse_;
    Switch buttons_[3];
    bool mouseDragged_ = false;  // it moved in this frame with a button down
    std::string typed_;
    std::vector<KeyState> keys_;  // those that are down or just went up
};

}  // namespace platform
