// The controller of a page of the map, one for each page that is open: it scrolls the road of level buttons,
// keeps the top bar, opens windows, and leads on to levels and other pages. Level buttons (ui_level.h), the
// lives (life.h) and rewards find it as MapScene::instance. The map of crown levels has no road, and a button
// of its own in its place (game/map/crown_level_button.h). Its files by topic:
//
//   map_scene.cpp        creation, start, each frame, events
//   map_scroll.cpp       the part of the page that shows, the way to other pages
//   map_windows.cpp      buttons that open windows
//   map_chains.cpp       windows that open by themselves
//   map_coins.cpp        the counter of coins, coins and lives that fly to the top bar
//   map_buildings.cpp    the buildings that grow with the levels won
//   map_tasks.cpp        banners of the daily tasks
//   map_hard_levels.cpp  the roads of hard levels
//   map_stars.cpp        the counter of stars with its chests, the stars of the last level
#pragma once

#include <span>

#include "engine/core/event_system.h"
#include "engine/core/game_enum.h"
#include "game/home/open_map.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/tween.h"
#include "platform/ui/button.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/slider.h"

namespace game {

using namespace platform;

class Construction;
class LevelStarsEffectControl;
class Life;
class UILevel;

class MapScene : public OpenMap {
    COMPONENT(MapScene, OpenMap)
  public:
    static inline Ref<MapScene> instance;

    void onCreate() override;
    void onStart() override;
    void onUpdate() override;
    void onDestroy() override;

    // --- the road (map_scroll.cpp) ---
    int page() const { return page_; }  // from 1
    Ref<Object> levels;                 // its first children are the level buttons; none without a road
    Ref<Object> location;               // the light under it
    Ref<Object> FrontMapBtn, NextMapBtn;
    UILevel* button(int level) const;  // none when it isn't on this page
    UILevel* currentButton() const;    // of the highest opened level

    float scrollPosition() const;
    float scrollPositionOf(const Object& middle) const;  // with this in the middle of the screen
    void setScrollPosition(float y);                     // stays within the page
    void ScrollContent(float y, float time = 0.85f);     // the same, smoothly
    Sequence ShowMapMovingAni();  // to the end of the page and back, once for each land
    void ShowTreasurePreview();   // to a level that the player will reach later
    void UpdateNextBtn();
    void MapDeliveryBtn(bool returnMap);  // to the page before or after this one
    void FoundTargetButtonClick();        // back to the current level
    void CrownGateClick();                // at the end of the road, to crown levels
    void openPage(int page);
    void openScene(const std::string& name) override;
    void GoToPlayNew();

    // --- buildings (map_buildings.cpp) ---
    std::string land;                                 // whose pictures they have
    Sequence UpgradeConstruction(Ref<UILevel> from);  // by the level just won, if it wasn't shown yet
    bool boxOpened() const;                           // the player looks at what a building brought

    // --- events and tasks of the day (map_tasks.cpp) ---
    // How far the last level has brought them; all that this wins comes in one window.
    Sequence showLevelGains(std::span<const engine::GameEnum::switchType> collecting);

    // --- roads of hard levels (map_hard_levels.cpp) ---
    Sequence ShowHardLevels();
    Sequence ShowNewHardLevel();  // the road that begins at the level just opened, if any

    // --- windows (map_windows.cpp, map_chains.cpp) ---
    void ObjectivesButtonClick(engine::GameEnum::levelCategory kind = {}) override;
    void showGuideForLevelInfoUI();  // a tutorial over it, where the level has one
    void HeaderClick();              // that of the highest opened one
    void ProfileClick();             // who the player is
    void HandObjMapClick() override;
    void PlayNewLevel() override;
    void LifeButtonClick() override;
    void SystemButtonClick();           // settings
    void StarAwardButtonClick();        // chests for stars
    Sequence AutoOpenPopup_WaitTime();  // until no window is open
    int openedByItself = 0;             // of them, since the map opened
    Sequence AutoOpenActivity_AfterOpening();
    Sequence AutoOpenActivity_AfterGameLaunch();
    Sequence AutoOpenActivity_AfterLevelComplete();
    Sequence AutoOpenActivity_BeforeNextLevel();

    // --- coins and lives (map_coins.cpp) ---
    bool inLevelEndCollectGold = false;  // the coins of the last level are being shown
    double tasksCounted = 0;             // when the banners of the day's tasks have shown what is new
    Sequence UpdateLevelEndGold();       // from the marker to their counter
    void UpdateCoinAmountLabel(float wait, float duration) override;
    Sequence FbFirstLoadingWait();  // for the first progress in an account

    // --- stars (map_stars.cpp) ---
    Ref<Object> StarAdd;                              // where they fly to
    Ref<LevelStarsEffectControl> LevelStarsEffect;    // from the middle of the screen to the level's button
    Ref<LevelStarsEffectControl> LevelStarsFlyToBtn;  // from there to the top bar
    void ShowStarFlyToBtnAnim(int stars, UILevel& from);
    void AddStarNum();  // one has arrived
    void updateStarAward();

    // --- the hand that points at the level to play ---
    void ShowGuideHandFun() override;
    void ShowGuideHandStop();  // not any more

  private:
    static const engine::EventTable<MapScene> events, windowEvents;

    void BackKey();
    void playOpenedLevel();
    struct AutoWindow;
    static const AutoWindow afterOpening_[], afterGameLaunch_[], afterLevelComplete_[], beforeNextLevel_[];
    Sequence openWindows(const AutoWindow* chain);  // up to an empty row
    bool hasRoomFor(const AutoWindow* chain) const;
    Sequence ShowTaskAddWin();
    Sequence OpenLevelPopup();
    Sequence CheckLevelSaveData();
    static void resetShop();
    void RefreshLevelMap();
    Sequence RefreshLevelMapCo();

    void UpdateConstructions();
    void showRoad();
    void endRoad();
    void placeFirstView();
    float pageHeight() const;
    Sequence lookForNewVersion();
    void showArrow();
    Sequence showGuideHand();

    Sequence countCoins(float wait, float duration);
    static Sequence flyRewardCoins(Vec3 from, Vec3 to);
    Sequence flyLives(Vec3 from, Vec3 to, int count);
    Sequence flyLife(Vec3 from, Vec3 to);
    void showGoldFlight(const engine::Payload& p);
    void showLifeFlight(const engine::Payload& p);
    void raise(Object& widget, int order, float flight, SequenceHandle& lowering);
    Sequence lowerLater(Ref<Object> widget, float flight);

    std::vector<Ref<Construction>> constructions_;
    Ref<Object> newHardLevel_;  // its mark; hidden until the marker has come
    Ref<ScrollView> scrollview_;
    Ref<Object> OpenSoonObj_, crownGate_, clouds_;  // behind the last level
    Ref<Object> foundTarget_, lookAhead_;           // in the same place
    Ref<Object> GuideHand_;
    Ref<Text> coinText_;
    Ref<Life> life_;
    Ref<Slider> starSlider_;
    Ref<Text> starTextNew_;
    Ref<Button> StarBtn_;
    Ref<Object> StarRed_;  // chests are waiting, and how many
    Ref<Text> StarRedText_;
    Ref<Object> starFullEffect_;  // there are no more stars to win

    int page_ = 1;
    TweenHandle scrolling_;
    SequenceHandle guideHand_, counting_, goldLowering_, lifeLowering_;
    int shownCoins_ = 0;
};

}  // namespace game
