// Gestures, from the events of fingers and mouse that the window reports.
#include "engine/pieces/gestures.h"

#include "platform/input/input.h"
#include "tests/platform/world_fixture.h"

namespace engine {

using Kind = InputEvent::Kind;

// Notes them, in place of a level.
class NotedGestures : public Gestures {
    COMPONENT(NotedGestures, Gestures)
  public:
    std::string reported;
    Vec2 pressed;

  protected:
    void tell(const Gesture& gesture) override {
        constexpr const char* names[] = {"Left", "Right",     "Up",     "Down",
                                         "Tap",  "DoubleTap", "Escape", "Touch"};
        if (!reported.empty()) reported += ' ';
        reported += names[int(gesture.action)];
        pressed = gesture.touchPosition;
    }
};
DESCRIBE(NotedGestures) {}

class ControlKitTest : public WorldTest {
  protected:
    ControlKitTest() { Input::shared().clear(); }
    ~ControlKitTest() override { Input::shared().clear(); }

    // A press at 500,500 that moves by `way` in a frame of its own and ends there, or one frame later.
    std::string stroke(bool finger, Vec2 way, bool endsAtOnce = false) {
        reported.clear();
        const Vec2 start{500, 500};
        send(finger ? Kind::fingerDown : Kind::mouseDown, start);
        runFrames();
        if (!endsAtOnce) {
            send(finger ? Kind::fingerMove : Kind::mouseMove, start + way);
            runFrames();
        }
        send(finger ? Kind::fingerUp : Kind::mouseUp, start + way);
        runFrames(2);
        return reported;
    }
    void send(Kind kind, Vec2 position, int64_t id = 0) {
        Input::shared().add(InputEvent{kind, id, position});
    }

    NotedGestures& kit = createObject("ControlKit").add<NotedGestures>();
    std::string& reported = kit.reported;
    Vec2& pressed = kit.pressed;
};

TEST_F(ControlKitTest, StrokesOfFingerAndMouse) {
    const struct {
        Vec2 way;
        const char* gestures;
    } cases[] = {
        {{26, 0}, "Touch Right"}, {{-40, 10}, "Touch Left"}, {{0, 25}, "Touch Up"}, {{5, -60}, "Touch Down"},
        {{25, 0}, "Touch"},  // not yet a swipe, and no tap any more
        {{30, 30}, "Touch Up"},   {{30, -30}, "Touch Down"}, {{0, 0}, "Touch Tap"}, {{-20, -20}, "Touch Tap"},
    };
    for (bool finger : {true, false})
        for (const auto& row : cases) {
            runSeconds(1);
            EXPECT_EQ(stroke(finger, row.way), row.gestures)
                << row.way.x << "," << row.way.y << " " << finger;
            EXPECT_EQ(pressed, (Vec2{500, 500}));
        }
    runSeconds(1);
    EXPECT_EQ(stroke(true, {-40, 0}, true), "Touch Tap");
}

TEST_F(ControlKitTest, TwoTapsSoonAfterOneAnother) {
    EXPECT_EQ(stroke(true, {0, 0}), "Touch Tap");
    EXPECT_EQ(stroke(true, {0, 0}), "Touch DoubleTap");
    EXPECT_EQ(stroke(true, {0, 0}), "Touch Tap");
    runSeconds(0.4);
    EXPECT_EQ(stroke(true, {0, 0}), "Touch Tap");
}

// The end of the first finger is never seen as that of a single one.
TEST_F(ControlKitTest, MouseWorksAfterTwoFingers) {
    send(Kind::fingerDown, {500, 500}, 1);
    runFrames();
    send(Kind::fingerDown, {600, 500}, 2);
    runFrames();
    send(Kind::fingerUp, {500, 500}, 1);
    send(Kind::fingerUp, {600, 500}, 2);
    runFrames(3);
    EXPECT_EQ(stroke(false, {0, 60}), "Touch Up");
}

TEST_F(ControlKitTest, AHandThatLiesOnTheScreenEndsNoPress) {
    send(Kind::fingerDown, {500, 500}, 1);
    runFrames();
    send(Kind::fingerDown, {700, 200}, 2);
    runFrames();
    send(Kind::fingerUp, {500, 500}, 1);
    runFrames(2);
    send(Kind::fingerMove, {702, 200}, 2);
    runFrames();
    send(Kind::fingerUp, {702, 200}, 2);
    runFrames(2);
    EXPECT_EQ(reported, "Touch");
    EXPECT_EQ(stroke(true, {0, 60}), "Touch Up");
}

// A second quick tap on the button that closed it.
TEST_F(ControlKitTest, APressOnAWindowIsNeverOneOnTheBoard) {
    for (Vec2 way : {Vec2{0, 0}, Vec2{0, 60}}) {
        Gestures::covered = [] { return true; };
        send(Kind::fingerDown, {500, 500});
        runFrames();
        Gestures::covered = nullptr;
        send(Kind::fingerMove, Vec2{500, 500} + way);
        runFrames();
        send(Kind::fingerUp, Vec2{500, 500} + way);
        runFrames(2);
        EXPECT_EQ(reported, "");
    }
}

TEST_F(ControlKitTest, BackKey) {
    send(Kind::keyDown, {}, int64_t(Key::back));
    runFrames(2);
    EXPECT_EQ(reported, "Escape");
}

}  // namespace engine
