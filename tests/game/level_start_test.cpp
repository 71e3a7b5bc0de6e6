// The window before a level, opened on the map as a player does it.
#include "engine/core/configure.h"
#include "game/boosters/objectives_new_control.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/popup_manager.h"
#include "tests/game/started_game.h"

using namespace game;
using engine::GameEnum::levelCategory;
using engine::GameEnum::propsType;

class LevelStart : public StartedGame {
  protected:
    LevelStart() {
        player().openedLevel = 12;
        player().firstLoading = 1;
        loadScene("LevelMap 1");
        runFrames(2);
    }
    ObjectivesNewControl& openWindow(int level) {
        engine::KwGameData::CurrentLevel = level;
        Object* window = PopupCreate::OpenPopup(Template("UI/LevelMap/LevelStart/ObjectivesNew"));
        runFrames();
        return *window->get<ObjectivesNewControl>();
    }
    PropsIcon& icon(std::string_view name) { return *findObject(name)->get<PropsIcon>(); }
    std::string sceneAfter(double time) {
        runSeconds(time);
        return currentScene();
    }
};

TEST_F(LevelStart, ShowsTheLevel) {
    player().SaveLevelStatistics(3, 5000, 2, true);
    const LevelStartView old = LevelStartView::of(3, levelCategory::normal);
    EXPECT_EQ(old.stars, 2);
    EXPECT_FALSE(old.targets.empty());
    EXPECT_FALSE(old.showGuideHand);

    player().openedLevel = 4;
    EXPECT_TRUE(LevelStartView::of(4, levelCategory::normal).showGuideHand);
    player().openedLevel = 6;
    EXPECT_FALSE(LevelStartView::of(6, levelCategory::normal).showGuideHand);
    EXPECT_TRUE(LevelStartView::of(999999, levelCategory::normal).targets.empty());
}

TEST_F(LevelStart, TakesTheChosenBoostersAlong) {
    data().SetPropsCount(propsType::linePre, 2);
    data().SetPropsCount(propsType::windMillPre, 1);
    ObjectivesNewControl& window = openWindow(12);
    icon("Line").OnButtonClick();
    icon("Missile").OnButtonClick();  // has none
    icon("Windmill").OnButtonClick();
    icon("Windmill").OnButtonClick();  // better not
    window.PlayGameClick();
    window.PlayGameClick();
    const engine::KwMapData& map = engine::KwMapData::Instance();
    EXPECT_EQ(map.beginChooseOne, 1);
    EXPECT_EQ(map.beginChooseTwo, 0);
    EXPECT_EQ(map.beginChooseThree, 0);
    EXPECT_EQ(sceneAfter(2), "PlayNew");
}

TEST_F(LevelStart, NeedsALife) {
    engine::Configure::Instance().changeLife(-5);
    openWindow(12).PlayGameClick();
    EXPECT_TRUE(findObject("ShopLife2(Clone)"));
    EXPECT_EQ(sceneAfter(2), "LevelMap 1");
}

TEST_F(LevelStart, LeadsFromALevelBackToTheMap) {
    open(12);
    openWindow(12);
    runSeconds(0.5);
    PopupManager::Instance().RemoveTopPopup();
    EXPECT_EQ(sceneAfter(2), "LevelMap 1");
}
