// Small parts that many windows are made of.
#include "engine/core/engine_asset_manager.h"
#include "engine/core/event_system.h"
#include "engine/core/props_type.h"
#include "game/ui/heads/head_control.h"
#include "game/ui/heads/head_icon_control.h"
#include "game/ui/heads/head_tips_control.h"
#include "game/ui/ui_event_handler.h"
#include "platform/ui/button.h"
#include "tests/game/started_game.h"
#include "tests/platform/interface_fixture.h"

using namespace game;
using engine::GameEnum::propsType;

class HeadCells : public StartedGame {
  protected:
    HeadCells() {
        engine::EventSystem::Instance().RegisterEventHandle("EVENT_HEAD_ICON_CLICK",
                                                            {*this, &HeadCells::note});
    }
    static Object* made(std::string_view key) {
        return clone(engine::EngineAssetManager::Instance().GetPrefab(key));
    }
    void note(const engine::Payload& p) { clicks.emplace_back(p[0].asInt(), p[1].asBool()); }
    std::vector<std::pair<int, bool>> clicks;
};

TEST_F(HeadCells, TellOfClicksUnlessChosen) {
    auto* cell = made("headIconPrefab")->get<HeadIconControl>();
    cell->SetInfo({int(propsType::headIcon2), 1});
    const auto click = [&] {
        cell->object().get<Button>()->press();
        runFrames(2);
    };
    click();
    cell->UpdateIconState(false, false);
    click();
    cell->UpdateIconState(true, false);
    click();
    EXPECT_EQ(clicks, (std::vector<std::pair<int, bool>>{{44, true}, {44, false}}));
}

TEST_F(HeadCells, MarkWhatIsNewUntilItWasSeen) {
    EXPECT_EQ(NewHeads::count(), 2);
    Object* cell = made("headIconPrefab");
    const auto marked = [&](propsType head) {
        cell->get<HeadIconControl>()->SetInfo({int(head), 1});
        return cell->child("New")->active();
    };
    EXPECT_TRUE(marked(propsType::headIcon3));
    EXPECT_FALSE(marked(propsType::headIcon1));
    NewHeads::markSeen(propsType::headIcon3);
    EXPECT_FALSE(marked(propsType::headIcon3));
    EXPECT_EQ(NewHeads::count(), 0) << "who has seen one has seen both";
}

TEST_F(HeadCells, NotesGoByThemselves) {
    const Ref<Object> note = made("itemOutputTip");
    int over = 0;
    note->get<HeadTipsControl>()->SetTips("IDS_UI_PLAY", [&] { ++over; });
    runSeconds(1.5);
    EXPECT_TRUE(note && over == 0);
    runSeconds(1);
    EXPECT_FALSE(note);
    EXPECT_EQ(over, 1);
}

class PointerRelay : public InterfaceTest {};

TEST_F(PointerRelay, TellsOfDragsAndOfWhatLiesUnderTheEnd) {
    show(
        "<object name='Area' size='400 400'><Image/><UIEventHandler/></object>"
        "<object name='Other' position='0 500' size='200 200'><Image/></object>");
    auto* relay = findObject("Area")->get<UIEventHandler>();
    int drags = 0;
    std::string under;
    relay->handlerOnDrag = [&] { ++drags; };
    relay->handlerOnPointerUp = [&](Object* object) { under += object ? object->name() + " " : "none "; };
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
        "<object name='List' size='600 600'><Image/><MyScrollRect content='@Rows' inertia='false'/>"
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
