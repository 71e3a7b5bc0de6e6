// Small parts that many windows are made of.
#include "engine/core/asset_pool.h"
#include "engine/core/goods_type.h"
#include "game/ui/drag_listener.h"
#include "game/ui/heads/head_choice.h"
#include "game/ui/heads/head_picture.h"
#include "game/ui/heads/passing_note.h"
#include "platform/ui/button.h"
#include "tests/engine/hearing.h"
#include "tests/game/started_game.h"
#include "tests/platform/interface_fixture.h"

using namespace game;
using engine::GameEnum::GoodsType;

class HeadCells : public StartedGame {
  protected:
    static Object* made(std::string_view key) { return clone(engine::AssetPool::instance().templateOf(key)); }
    std::vector<std::pair<GoodsType, bool>> taps;
    const Hearing<GoodsType, bool> hearing{
        headTapped, [this](GoodsType head, bool locked) { taps.emplace_back(head, locked); }};
};

TEST_F(HeadCells, TellOfTapsUnlessChosen) {
    auto* cell = made("headIconPrefab")->get<HeadChoice>();
    cell->show({int(GoodsType::headIcon2), 1});
    const auto click = [&] {
        cell->object().get<Button>()->press();
        runFrames(2);
    };
    click();
    cell->setState(false, false);
    click();
    cell->setState(true, false);
    click();
    EXPECT_EQ(taps, (std::vector{std::pair(GoodsType::headIcon2, true), {GoodsType::headIcon2, false}}));
}

TEST_F(HeadCells, MarkWhatIsNewUntilItWasSeen) {
    EXPECT_EQ(NewHeads::count(), 2);
    Object* cell = made("headIconPrefab");
    const auto marked = [&](GoodsType head) {
        cell->get<HeadChoice>()->show({int(head), 1});
        return cell->child("New")->active();
    };
    EXPECT_TRUE(marked(GoodsType::headIcon3));
    EXPECT_FALSE(marked(GoodsType::headIcon1));
    NewHeads::markSeen(GoodsType::headIcon3);
    EXPECT_FALSE(marked(GoodsType::headIcon3));
    EXPECT_EQ(NewHeads::count(), 0) << "who has seen one has seen both";
}

TEST_F(HeadCells, NotesGoByThemselves) {
    const Ref<Object> note = made("itemOutputTip");
    int over = 0;
    note->get<PassingNote>()->setText("IDS_UI_PLAY", [&] { ++over; });
    runSeconds(1.5);
    EXPECT_TRUE(note && over == 0);
    runSeconds(1);
    EXPECT_FALSE(note);
    EXPECT_EQ(over, 1);
}

class PointerRelay : public InterfaceTest {};

TEST_F(PointerRelay, TellsOfDragsAndOfWhatLiesUnderTheEnd) {
    show(
        "<object name='Area' size='400 400'><Image/><DragListener/></object>"
        "<object name='Other' position='0 500' size='200 200'><Image/></object>");
    auto* relay = findObject("Area")->get<DragListener>();
    int drags = 0;
    std::string under;
    relay->onDragged = [&] { ++drags; };
    relay->onReleased = [&](Object* object) { under += object ? object->name() + " " : "none "; };
    tap({0, 0});
    EXPECT_EQ(drags, 0);
    drag({0, 0}, {0, 500});
    EXPECT_GT(drags, 5);
    drag({0, 0}, {0, -600});
    EXPECT_EQ(under, "Area Other none ");
}

class TwoFingers : public InterfaceTest {};

TEST_F(TwoFingers, HoldAListStill) {
    show(
        "<object name='List' size='600 600'><Image/><OneFingerScroll content='@Rows' inertia='false'/>"
        "<object name='Rows' anchors='0.5 1' pivot='0.5 1' size='600 3000'/></object>");
    using enum InputEvent::Kind;
    const Object* rows = findObject("Rows");
    const auto height = [&] { return rows->localPosition().y; };
    drag({0, -200}, {0, 0}, 10, false);
    const float pulled = height();
    EXPECT_GT(pulled, 350) << "from 300, the upper end";

    finger(fingerDown, {100, -200}, 1);
    finger(fingerMove, {100, 100}, 1);
    finger(fingerMove, {0, 200});
    EXPECT_EQ(height(), pulled);

    finger(fingerUp, {100, 100}, 1);
    finger(fingerMove, {0, 210});
    EXPECT_NEAR(height(), pulled, 15) << "no jump";
    finger(fingerMove, {0, 260});
    EXPECT_NEAR(height(), pulled + 50, 15);
}
