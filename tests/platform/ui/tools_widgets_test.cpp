/*
 * Checks three widgets: tabs that switch between pages, an area with a separate click for each
 * mouse button, and lines drawn from code. The first two are built from templates and driven by
 * simulated taps. The lines are drawn directly, with the world cleared in between.
 */
#include "platform/drawing/draw.h"
#include "platform/drawing/line_renderer.h"
#include "platform/ui/tab_control.h"
#include "platform/ui/user_define_click.h"
#include "tests/platform/interface_fixture.h"

using namespace platform;
using enum InputEvent::Kind;

class ToolWidgets : public InterfaceTest {};

TEST_F(ToolWidgets, TabsShowOnePageEach) {
    Object& canvas = show(R"(<object name='Tabs'><TabControl/></object>
        <object name='A' position='-200 0' size='100 100'><Image/><Button/></object><object name='PageA'/>
        <object name='B' position='200 0' size='100 100'><Image/><Button/></object><object name='PageB'/>)");
    auto* tabs = canvas.child("Tabs")->get<TabControl>();
    const auto tab = [&](const char* name) {
        // A tab pairs a button with the page of the same letter, such as A with PageA.
        return TabControl::Tab{canvas.child(name)->get<Button>(), canvas.child(concat("Page", name))};
    };
    tabs->setTabs({tab("A"), tab("B")});
    // Names the pages that are switched on, so "A" also means that B is hidden. On the way it
    // checks that only the buttons of hidden pages can be pressed.
    const auto shown = [&] {
        std::string names;
        for (const char* name : {"A", "B"}) {
            const bool on = canvas.child(concat("Page", name))->active();
            EXPECT_EQ(canvas.child(name)->get<Button>()->interactable(), !on);
            if (on) names += name;
        }
        return names;
    };
    EXPECT_EQ(shown(), "A");
    tap({200, 0});
    EXPECT_EQ(shown(), "B");
    // The open tab's button is disabled, so a second tap leaves its page showing.
    tap({200, 0});
    EXPECT_EQ(shown(), "B");
    tap({-200, 0});
    EXPECT_EQ(shown(), "A");
}

TEST_F(ToolWidgets, EachMouseButtonHasItsOwnClick) {
    Object& field = *show("<object name='Field' size='100 100'><Image/><UserDefineClick/></object>").child(0);
    auto* click = field.get<UserDefineClick>();
    std::string calls;
    click->leftClick.add(*click, [&](const PointerEvent&) { calls += "left "; });
    click->middleClick.add(*click, [&](const PointerEvent&) { calls += "middle "; });
    click->rightClick.add(*click, [&](const PointerEvent&) { calls += "right "; });
    for (const MouseButton button : {MouseButton::right, MouseButton::middle, MouseButton::left}) {
        finger(mouseDown, {}, int(button));
        finger(mouseUp, {}, int(button));
    }
    // A finger counts as the left button, hence the second "left".
    tap({});
    EXPECT_EQ(calls, "right middle left left ");
}

TEST_F(ToolWidgets, LinesAreDrawnAgainInTheNextScene) {
    // Clearing the world takes LineRoot away, so the second round fails if the drawing code holds
    // on to the old one.
    for (int scene = 0; scene < 2; ++scene) {
        const Object& line = Draw::DrawLine({1, 2, 0}, {1, 5, 0}, {}, "UI", SortingLayer::Effect);
        EXPECT_EQ(line.parent()->name(), "LineRoot");
        // The line goes from y = 2 to y = 5, so it is 3 high.
        EXPECT_NEAR(line.get<LineRenderer>()->bounds().h, 3, 0.03f);
        World::shared().clear();
    }
}
