// The window before a level: its goals and stars, what live events make of it, the boosters to begin with,
// and "Play". KwGameData::CurrentLevel says which level; whoever opens the window may give it a category
// before its first frame. Closed inside a level's scene it leads back to the map.
//
// Where videos can be watched, a second button starts the level with a random booster for one
// (objectives_new_video.cpp).
#pragma once

#include "game/boosters/drop_item_display.h"
#include "game/boosters/level_start_footer.h"
#include "game/hud/fruit_counter.h"
#include "game/ui/goods/item_info_control.h"
#include "game/ui/goods/props_icon.h"
#include "platform/ui/slider.h"

namespace game {

class ObjectivesNewControl : public Component {
    COMPONENT(ObjectivesNewControl, Component)
  public:
    void SetLevelCategory(engine::GameEnum::levelCategory category) { levelCategory_ = category; }
    // After a lost level "Play" says "Try again", and the window tells what the loss has cost.
    void UpdateStartBtnText();
    void ShowLoss() { lost_ = true; }
    void PlayGameClick();
    void PlayGameClickByAd();

    // For the lesson about boosters: the hand shows one, or "Play" for none.
    const std::vector<Ref<PropsIcon>>& icons() const { return icons_; }
    void pointAt(const PropsIcon* icon);

    void onCreate() override;
    void onStart() override;
    void onDisable() override;
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    static const engine::EventTable<ObjectivesNewControl> events;
    void show(const LevelStartView& view);
    void leaveOutBoosters();
    PropsIcon* iconOf(engine::GameEnum::propsType type) const;
    void showTip(engine::GameEnum::propsType type);
    bool hasLife() const;  // in the tower of those for it
    void offerLives() const;
    void takeBoosters() const;
    void leave();

    static constexpr std::string_view videoRequest = "OpeningAds";  // of VavaraZodadaData::VideoRequestType
    void ShowAdPlayBtn(bool shown);
    void AdMobVideoBack();
    Sequence PlayGame(engine::GameEnum::propsType booster);

    engine::GameEnum::levelCategory levelCategory_{};
    Ref<Text> LevelNumberText_;
    std::vector<Ref<Text>> startBtnText_;
    std::vector<Ref<Object>> InfiniteLifeObj_;
    std::vector<Ref<Object>> Stars_;
    std::vector<Ref<FruitCounter>> TargetList_;
    std::vector<Ref<PropsIcon>> icons_;  // line, missiles or bomb, windmill
    std::vector<Ref<Object>> boosters_;  // all that is about them
    Ref<Object> Hard_, VeryHard_, AgainstTime_;
    Ref<Object> GuideHand_;
    std::optional<Vec3> handAtPlay_;  // its place there, once it has left it
    Ref<ItemInfoControl> ItemInfoObj_;
    // The stars, or instead of them the way up the tower or to the next reward for crowns.
    Ref<Object> starGo_, wayRoot_, crown_, towerChest_;
    Ref<Object> lostLife_, sadFox_;  // the first in place of the stars
    bool lost_ = false;
    Ref<Slider> slider_;
    Ref<Text> wayText_;
    Ref<DropItemDisplay> dropObj_;
    Ref<LevelStartFooter> footer_;
    // For a video.
    Ref<Object> StarBtnObj_, PlayGameADBtn_, awardItemEffect_;
    Ref<Image> awardItemEffectIcon_;
};

}  // namespace game
