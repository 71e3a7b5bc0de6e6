#include "platform/drawing/text.h"
#include "platform/ui/layouts.h"
#include "platform/ui/recycling_list.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/slider.h"
#include "platform/ui/toggle.h"
#include "tests/platform/interface_fixture.h"

using namespace platform;
using enum InputEvent::Kind;

class WidgetsTest : public InterfaceTest {
  protected:
    // Some component to own the listeners.
    Component& owner() { return findObject("Canvas")->components()[0].operator*(); }
    template <class T>
    T& named(std::string_view name) {
        return *findObject(name)->get<T>();
    }
};

TEST_F(WidgetsTest, TogglesTellOnlyChangesAndOneOfAGroupIsOn) {
    show(R"(<object name='Group'><ToggleGroup/></object>
            <object name='A' position='-200 0' size='100 100'><Image/><Toggle group='@../Group' on='true' mark='@Mark'/>
              <object name='Mark'/></object>
            <object name='B' position='200 0' size='100 100'><Image/><Toggle group='@../Group'/></object>)");
    auto &a = named<Toggle>("A"), &b = named<Toggle>("B");
    std::string told;
    a.changed.add(owner(), [&](bool on) { told += on ? "A" : "a"; });
    b.changed.add(owner(), [&](bool on) { told += on ? "B" : "b"; });
    a.setOn(true);
    EXPECT_EQ(told, "");
    tap({200, 0});
    EXPECT_EQ(told, "aB");
    EXPECT_FALSE(findObject("Mark"));
    tap({200, 0});  // one of them must be on
    EXPECT_EQ(told, "aB");
    EXPECT_EQ(named<ToggleGroup>("Group").chosen(), &b);
    a.setOn(true);
    EXPECT_EQ(told, "aBbA");

    Object* copy = clone(findObject("A")->parent()->child("A"));
    EXPECT_TRUE(copy->get<Toggle>()->on());
}

TEST_F(WidgetsTest, SlidersFollowTheFingerAndKeepBetweenTheirEnds) {
    show(
        R"(<object name='Bar' size='400 40'><Image/><Slider most='10' whole='true' value='4' fill='@Fill' knob='@Knob'/>
              <object name='Fill'><Image/></object><object name='Knob' size='40 40'><Image/></object></object>)");
    auto& slider = named<Slider>("Bar");
    std::string told;
    slider.changed.add(owner(), [&](float value) { told += concat(value, " "); });
    EXPECT_FLOAT_EQ(findObject("Fill")->get<Image>()->fill, 0.4f);
    EXPECT_FLOAT_EQ(findObject("Knob")->localPosition().x, -40);
    drag({-40, 0}, {60, 0}, 5);
    EXPECT_EQ(told, "5 6 7 ");  // 6.5 is 7, and 7 isn't told twice
    drag({60, 0}, {900, 0}, 1);
    EXPECT_EQ(slider.value(), 10);
    slider.setValue(-3);
    EXPECT_EQ(slider.value(), 0);
    slider.interactable = false;
    tap({0, 0});
    EXPECT_EQ(slider.value(), 0);
}

class ScrollTest : public WidgetsTest {
  protected:
    // A window of 400 by 400 onto 400 by 1400, from its upper end.
    ScrollView& makeList(std::string_view fields = "") {
        show(concat("<object name='List' size='400 400'><Image/><ScrollView content='@Rows' ", fields,
                    "/><object name='Rows' anchors='0 1 1 1' pivot='0.5 1' size='0 1400' position='0 0'>"
                    "<Image/></object></object>"));
        return named<ScrollView>("List");
    }
    float offset() { return findObject("Rows")->rect()->anchoredPosition().y; }
};

TEST_F(ScrollTest, FollowsTheFingerGlidesOnAndStopsAtATouch) {
    ScrollView& list = makeList();
    int moves = 0;
    list.moved.add(owner(), [&](Vec2) { ++moves; });
    EXPECT_EQ(list.verticalPosition(), 1);
    drag({0, -100}, {0, 100}, 10, false);
    EXPECT_NEAR(offset(), 180, 21);  // the drag began when it was clear that it was one
    EXPECT_EQ(moves, 9);
    EXPECT_NEAR(list.velocity().y, 1200, 100);
    const float released = offset();
    finger(fingerUp, {0, 100});
    runFrames(10);
    const float gliding = offset();
    EXPECT_GT(gliding, released + 80);
    finger(fingerDown, {0, 0});
    EXPECT_NEAR(offset(), gliding, 0.1f);
    runFrames(10);
    EXPECT_NEAR(offset(), gliding, 0.1f);
}

TEST_F(ScrollTest, ComesBackFromBeyondItsEnds) {
    ScrollView& list = makeList();
    drag({0, 100}, {0, -300}, 10, false);
    EXPECT_LT(offset(), -50);  // pulled, but not as far as the finger went
    EXPECT_GT(offset(), -250);
    finger(fingerUp, {0, -300});
    runSeconds(1.5);
    EXPECT_NEAR(offset(), 0, 0.01f);

    list.setVerticalPosition(0);
    EXPECT_NEAR(offset(), 1000, 0.01f);
    list.setVelocity({0, 4000});
    runSeconds(1.5);
    EXPECT_NEAR(offset(), 1000, 0.01f);

    list.elastic = false;
    drag({0, 0}, {0, 300}, 10, false);
    EXPECT_NEAR(offset(), 1000, 0.01f);
}

TEST_F(ScrollTest, PagesAreTurnedByWhoeverListens) {
    ScrollView& list = makeList();
    std::string told;
    list.dragBegan.add(owner(), [&] { told += "began "; });
    list.dragEnded.add(owner(), [&] {
        told += list.velocity().y > 800 ? "fast" : "slow";
        list.inertia = false;
    });
    drag({0, -100}, {0, 100}, 5);
    EXPECT_EQ(told, "began fast");
    const float released = offset();
    runFrames(10);
    EXPECT_EQ(offset(), released);
    // Sideways drags aren't its own.
    drag({-100, 0}, {100, 0});
    EXPECT_EQ(told, "began fast");
}

// 100 rows of 100, every tenth 200 high, in a window of 400.
TEST_F(ScrollTest, LongListsHaveOnlyTheRowsInView) {
    makeTemplate("small", "<object size='300 100'><Text/></object>");
    makeTemplate("large", "<object size='300 200'><Text/></object>");
    show(
        R"(<object name='List' size='400 400'><Image/><ScrollView content='@Rows'/>
             <object name='Rows' anchors='0 1 1 1' pivot='0.5 1' size='0 0'>
               <RecyclingList kinds='small; large' spacing='10' marginTop='20' marginBottom='30'/></object></object>)");
    auto& list = named<RecyclingList>("Rows");
    int filled = 0;
    list.fill = [&](Object& row, int index) {
        row.get<Text>()->setText(std::to_string(index));
        ++filled;
    };
    std::vector<int> kinds(100);
    for (size_t i = 0; i < kinds.size(); i += 10) kinds[i] = 1;
    list.setRows(kinds);
    EXPECT_EQ(list.object().rect()->height(), 10 * 200 + 90 * 100 + 99 * 10 + 20 + 30);

    // What is seen, from top to bottom.
    const auto seen = [&] {
        std::map<float, std::string> rows;
        for (int i = 0; i < list.object().childCount(); ++i) {
            const Object& row = *list.object().child(i);
            const float middle = list.object().localPosition().y + row.localPosition().y;
            const float half = row.rect()->height() / 2;
            if (row.active() && middle - half < 200 && middle + half > -200)
                rows[-middle] = row.get<Text>()->text();
        }
        std::string text;
        for (const auto& [y, row] : rows) text += row + " ";
        return text;
    };
    EXPECT_EQ(seen(), "0 1 2 ");
    int changes = 0;
    list.viewChanged.add(owner(), [&] { ++changes; });
    drag({0, -100}, {0, 150}, 10);
    runSeconds(3);
    EXPECT_GT(changes, 2);
    EXPECT_FALSE(list.inView(0));

    for (const auto& [index, rows] : {std::pair(50, "49 50 51 "), {99, "96 97 98 99 "}, {0, "0 1 2 "}}) {
        list.scrollTo(index, 0.5f);
        runSeconds(0.6);
        EXPECT_EQ(seen(), rows);
        EXPECT_TRUE(list.inView(index));
    }
    EXPECT_LT(list.object().childCount(), 12) << "rows are used again";

    filled = 0;
    runFrames(10);
    EXPECT_EQ(filled, 0);
    list.setRows({1, 0});
    EXPECT_EQ(seen(), "0 1 ");
}

TEST_F(WidgetsTest, LayoutsPlaceWhatShows) {
    const struct {
        const char *layout, *places;
    } cases[] = {
        {"<RowLayout spacing='10 0'/>", "-55,0 55,0"},
        {"<RowLayout spacing='10 0' align='0 1' margins='20'/>", "-130,90 -20,90"},
        {"<ColumnLayout spacing='0 20'/>", "0,50 0,-50"},
        {"<GridLayout cell='60 60' columns='1' align='1 0'/>", "170,-60 170,-120"},
        {"<GridLayout cell='60 60' rows='1' align='0 0.5'/>", "-170,0 -110,0"},
        {"<FlowLayout/>", "-50,0 50,0"},
        {"<FlowLayout margins='120 0'/>", "0,40 0,-40"},
    };
    for (const auto& [layout, places] : cases) {
        World::shared().clear();
        show(concat("<object name='Box' size='400 300'>", layout,
                    R"(<object name='Ground' anchors='0 0 1 1'/>
                       <object name='A' size='100 80'/><object name='Hidden' active='false'/>
                       <object name='B' size='100 80'/></object>)"));
        const Vec3 a = findObject("A")->localPosition(), b = findObject("B")->localPosition();
        EXPECT_EQ(concat(a.x, ",", a.y, " ", b.x, ",", b.y), places) << layout;
    }
}

TEST_F(WidgetsTest, SizesFollowTheContentThroughAllLevelsAtOnce) {
    show(
        R"(<object name='Window' size='500 10'><FitToContent width='false' extra='0 100'/><ColumnLayout stretch='true'/>
              <object name='Rows' size='0 0'><ColumnLayout spacing='0 10'/><FitToContent/>
                <object name='Row' size='100 80'/><object name='Row' size='100 80'/></object>
              <object name='Label' size='0 0'><Text text='one two three four five six seven eight nine ten' size='60'
                bestFit='false'/><FitToContent width='false'/></object></object>)");
    EXPECT_EQ(findObject("Rows")->rect()->size(), Vec2(500, 170));
    const float label = findObject("Label")->rect()->height();
    EXPECT_GT(label, 120);  // it wraps at the width that it is given
    EXPECT_NEAR(findObject("Window")->rect()->height(), 270 + label, 0.1f);
}
