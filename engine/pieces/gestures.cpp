#include "engine/pieces/gestures.h"

#include "engine/level/parts/swaps.h"
#include "engine/level/tell_level.h"
#include "platform/base/clock.h"
#include "platform/input/input.h"

namespace engine {

DESCRIBE(Gestures) {}

void Gestures::tell(const Gesture& gesture) { tellLevel(&LevelSwaps::onGesture, gesture); }

void Gestures::report(GestureKind action) {
    if (!(covered && covered())) tell({action, touchPosition_});
}

void Gestures::press(Vec2 position) {
    touchPosition_ = position;
    ended_ = covered && covered();  // also what follows isn't for the board, if the window closes meanwhile
    if (!ended_) report(GestureKind::touch);
}

bool Gestures::move(Vec2 position) {
    const Vec2 way = position - touchPosition_;
    const float x = std::abs(way.x), y = std::abs(way.y);
    if (ended_ || (x <= swipeDistance && y < swipeDistance)) return false;
    ended_ = true;
    lastTapTime_ = -1;
    if (x > y)
        report(way.x > 0 ? GestureKind::right : GestureKind::left);
    else
        report(way.y > 0 ? GestureKind::up : GestureKind::down);
    return true;
}

void Gestures::release(Vec2 position) {
    const Vec2 way = position - touchPosition_;
    // Signed: a flick to the left or down that fits into one frame is a tap.
    if (ended_ || way.x >= swipeDistance || way.y >= swipeDistance) return;
    const double now = Clock::shared().now();
    const bool second = lastTapTime_ > now - doubleTapDelay;
    lastTapTime_ = second ? -1 : now;
    report(second ? GestureKind::doubleTap : GestureKind::tap);
}

void Gestures::onUpdate() {
    const Input& input = Input::shared();
    const bool oneTouch = input.touchCount() == 1;
    if (!input.isDown(MouseButton::left) && !input.wentUp(MouseButton::left))
        mouseMode_ = false;  // taken away

    if (input.wentDown(MouseButton::left) && !mouseMode_) {
        mouseMode_ = true;
        press(input.mousePosition());
    }
    if (input.touches().empty()) touchMode_ = false;  // a second finger can hide the end of the first
    if (oneTouch && input.touches()[0].phase == TouchPhase::began) touchMode_ = true;
    if (input.backWentDown()) report(GestureKind::escape);

    if (mouseMode_ && !touchMode_) {
        if (input.isDown(MouseButton::left) && move(input.mousePosition())) mouseMode_ = false;
        if (input.wentUp(MouseButton::left) && mouseMode_) {
            mouseMode_ = false;
            release(input.mousePosition());
        }
        return;
    }
    mouseMode_ = false;
    if (!oneTouch) return;
    const Touch& touch = input.touches()[0];
    if (touch.phase != TouchPhase::began && touch.finger != finger_) return;
    switch (touch.phase) {
        case TouchPhase::began:
            finger_ = touch.finger;
            press(touch.position);
            break;
        case TouchPhase::moved:
            move(touch.position);
            break;
        case TouchPhase::resting:
            break;
        case TouchPhase::ended:
            touchMode_ = false;
            release(touch.position);
            break;
    }
}

}  // namespace engine
