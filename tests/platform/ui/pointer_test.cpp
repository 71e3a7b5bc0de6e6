/*
 * Checks which element gets a press, a click or a drag, and how buttons behave on top of that. A
 * recorder component writes each call it receives into one shared text, and the tests compare that
 * text after simulated taps and drags. Taking the text also empties it, so each comparison covers
 * only what happened since the last one. Elements are built from short templates, and input takes
 * effect only as frames run.
 */
#include "platform/drawing/image.h"
#include "platform/ui/button.h"
#include "tests/platform/interface_fixture.h"

using namespace platform;
using enum InputEvent::Kind;

namespace {

// Writes down what it is told, as "Name.press".
class PointerRecorder : public PointerTarget {
    COMPONENT(PointerRecorder, PointerTarget)
  public:
    // Shared by all recorders, so that calls to different objects stay in the order in which they
    // came.
    inline static std::string calls;
    bool takesPress = true;
    bool takesDrag = false;

    // A refused press isn't written down: write runs only when the press is taken, and its true
    // becomes the answer.
    bool onPress(const PointerEvent&) override { return takesPress && write("press"); }
    void onRelease(const PointerEvent&) override { write("release"); }
    void onClick(const PointerEvent& event) override {
        write(event.button == MouseButton::left ? "click" : "otherClick");
    }
    bool onDragBegin(const PointerEvent&) override { return takesDrag && write("dragBegin"); }
    void onDragEnd(const PointerEvent&) override { write("dragEnd"); }

    static std::string take() { return std::exchange(calls, {}); }

  private:
    bool write(std::string_view call) {
        calls += concat(calls.empty() ? "" : " ", object().name(), ".", call);
        return true;
    }
};
// Makes the two switches available as attributes in the templates below.
DESCRIBE(PointerRecorder) {
    c.field("takesPress", &PointerRecorder::takesPress);
    c.field("takesDrag", &PointerRecorder::takesDrag);
}

}  // namespace

class PointerTest : public InterfaceTest {};

// Each row gives the elements and the calls that one tap in the middle must cause. Later elements
// lie on top. An untouchable picture or one scaled to 0 is passed over, while a plain picture
// stops the press. A recorder that refuses the press leaves it to its parent. An InputBlock shuts
// off what is below it in the tree, and with letThrough the press reaches the element behind.
TEST_F(PointerTest, GoToTheTopmostElementAndUpItsParents) {
    const struct {
        const char *elements, *calls;
    } cases[] = {
        // The label lies on its button, which lies on another.
        {R"(<object name='Low' size='100 100'><Image/><PointerRecorder/></object>
            <object name='High' size='100 100'><Image/><PointerRecorder/><object name='Label' size='100 100'><Image/></object></object>)",
         "High.press High.release High.click"},
        {R"(<object name='Low' size='100 100'><Image/><PointerRecorder/></object>
            <object name='Picture' size='100 100'><Image touchable='false'/></object>)",
         "Low.press Low.release Low.click"},
        {R"(<object name='Low' size='100 100'><Image/><PointerRecorder/></object>
            <object name='Unseen' size='100 100' scale='0'><Image/><PointerRecorder/></object>)",
         "Low.press Low.release Low.click"},
        // A window keeps presses from what lies behind it.
        {R"(<object name='Low' size='100 100'><Image/><PointerRecorder/></object><object name='Window' size='100 100'><Image/></object>)",
         ""},
        {R"(<object name='Outer' size='100 100'><Image/><PointerRecorder/>
              <object name='Inner' size='100 100'><Image/><PointerRecorder takesPress='false'/></object></object>)",
         "Outer.press Outer.release Outer.click"},
        {R"(<object name='Outer' size='100 100'><Image/><PointerRecorder/>
              <object name='Closed' size='100 100'><InputBlock/><object name='Inner' size='100 100'><Image/><PointerRecorder/></object></object>
            </object>)",
         "Outer.press Outer.release Outer.click"},
        {R"(<object name='Low' size='100 100'><Image/><PointerRecorder/></object>
            <object name='High' size='100 100'><InputBlock letThrough='true'/><Image/><PointerRecorder/></object>)",
         "Low.press Low.release Low.click"},
    };
    for (const auto& [elements, calls] : cases) {
        // Otherwise the elements of the previous row would still lie there and take the tap.
        World::shared().clear();
        show(elements);
        tap({0, 0});
        EXPECT_EQ(PointerRecorder::take(), calls) << elements;
    }
}

TEST_F(PointerTest, AClickEndsWhereItBegan) {
    show("<object name='A' size='200 200'><Image/><PointerRecorder/></object>");
    // A is 200 wide and centred, so its edges are at -100 and 100. Letting go at 80 is still a
    // click; at 180 there is a release but no click.
    drag({0, 0}, {80, 0});
    EXPECT_EQ(PointerRecorder::take(), "A.press A.release A.click");
    drag({0, 0}, {180, 0});
    EXPECT_EQ(PointerRecorder::take(), "A.press A.release");
    // A press that began outside belongs to nobody, even if it ends on A.
    drag({180, 0}, {0, 0});
    EXPECT_EQ(PointerRecorder::take(), "");

    Input::shared().add({mouseDown, int(MouseButton::right), {540, 960}});
    Input::shared().add({mouseUp, int(MouseButton::right), {540, 960}});
    runFrames(2);
    EXPECT_EQ(PointerRecorder::take(), "A.press A.release A.otherClick");
}

TEST_F(PointerTest, WhatClosesUnderAFingerIsNotClicked) {
    show("<object name='A' size='200 200'><Image/><PointerRecorder/></object>");
    finger(fingerDown, {0, 0});
    runFrames();
    // Added between press and release: A is still told of the release, so it can end its pressed
    // state, but gets no click.
    findObject("A")->add<InputBlock>();  // as a window that another finger has closed
    finger(fingerUp, {0, 0});
    runFrames();
    EXPECT_EQ(PointerRecorder::take(), "A.press A.release");
}

TEST_F(PointerTest, WhatIsHeldWhenAnotherWindowComesIsNotClicked) {
    show("<object name='A' size='200 200'><Image/><PointerRecorder takesDrag='true'/></object>");
    for (const InputEvent& press :
         {InputEvent{fingerDown, 1, {540, 960}}, InputEvent{mouseDown, 0, {540, 960}}}) {
        Input::shared().add(press);
        runFrames();
        // Ends the press without a finger or button going up. A is told of the release at once or
        // in the next frames, but not of a click.
        Input::shared().letGo();
        // A takes drags, so if it were still held this move of 50 would write dragBegin.
        Input::shared().add({mouseMove, 0, {590, 960}});  // it doesn't drag what it held
        runFrames(2);
        EXPECT_EQ(PointerRecorder::take(), "A.press A.release");
    }
}

TEST_F(PointerTest, WhoeverDragsTakesThePressAway) {
    show(R"(<object name='List' size='500 500'><Image/><PointerRecorder takesPress='false' takesDrag='true'/>
              <object name='Row' size='300 300'><Image/><PointerRecorder/></object></object>)");
    // 8 is too short to begin a drag, so the row keeps its press and is clicked; 40 is enough.
    drag({0, 0}, {8, 0});
    EXPECT_EQ(PointerRecorder::take(), "Row.press Row.release Row.click");
    drag({0, 0}, {40, 0});
    // The list refused the press and still gets the drag, as the row doesn't take one. The row is
    // released without a click.
    EXPECT_EQ(PointerRecorder::take(), "Row.press List.dragBegin Row.release List.dragEnd");
}

TEST_F(PointerTest, ButtonsCallTheTemplatesOperationsThenTheCodes) {
    show(
        R"(<object name='Other' position='0 400' size='100 100'><Image/><Button click='@../Button:Button.Press'/></object>
            <object name='Button' size='100 100'><Image picture='go'/><Button offPicture='off'/></object>)");
    auto& button = *findObject("Button")->get<Button>();
    int clicks = 0;
    {
        Object& owner = createObject("Owner");
        // The listener is tied to a component of Owner and goes with it.
        button.clicked.add(static_cast<Component&>(owner.add<PointerRecorder>()), [&] { ++clicks; });
        tap({0, 0});
        tap({0, 400});
        // One click from the button itself and one through Other, whose template operation presses
        // it.
        EXPECT_EQ(clicks, 2);

        button.setInteractable(false);
        EXPECT_EQ(findObject("Button")->get<Image>()->picture, Picture("off"));
        tap({0, 0});
        // Other can still be tapped, but pressing a disabled button through it has no effect
        // either.
        tap({0, 400});
        EXPECT_EQ(clicks, 2);
        button.setInteractable(true);
        EXPECT_EQ(findObject("Button")->get<Image>()->picture, Picture("go"));

        destroy(&owner);
    }
    runFrames();
    tap({0, 0});
    EXPECT_EQ(clicks, 2);  // nobody listens any more
}

TEST_F(PointerTest, AHeldButtonShrinksUnlessCodeScalesIt) {
    show("<object name='Button' scale='2' size='100 100'><Image/><Button squeeze='0.9'/></object>");
    Object& button = *findObject("Button");
    finger(fingerDown, {0, 0});
    runFrames(20);
    // The squeeze multiplies the button's own scale: 2 * 0.9 = 1.8. After the release it must be
    // exactly 2 again.
    EXPECT_FLOAT_EQ(button.localScale().x, 1.8f);
    finger(fingerUp, {0, 0});
    runFrames(20);
    EXPECT_EQ(button.localScale(), Vec2(2, 2));

    finger(fingerDown, {0, 0});
    runFrames(20);
    // Set while the button is held, so the release must keep this scale instead of restoring the 2
    // from before.
    button.setLocalScale({0.5f, 0.5f});
    finger(fingerUp, {0, 0});
    runFrames(20);
    EXPECT_EQ(button.localScale(), Vec2(0.5f, 0.5f));

    finger(fingerDown, {0, 0});
    runFrames(20);
    // Switched off while squeezed. The scale must be back at once, with no frame in between, or
    // the button would come back shrunken.
    button.setActive(false);
    EXPECT_EQ(button.localScale(), Vec2(0.5f, 0.5f));
}
