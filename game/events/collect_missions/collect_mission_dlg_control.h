// What the player sees of a mission: its stage on the button on the map, and the window with all of them
// (UI/Events/CollectJewels and MakeMissiles).
#pragma once

#include "game/events/collect_missions/collect_mission_data.h"
#include "game/live/event_button.h"
#include "game/ui/goods/item_icon_control.h"
#include "platform/ui/slider.h"

namespace game {

class CollectMissionWay : public EventExtra {
    COMPONENT(CollectMissionWay, EventExtra)
  public:
    int mission = 11;  // of switchType
    void refresh() override;
    void landed() override;
    bool busy() const override;

  private:
    void UpdateCollectionAwardIcon(CollectMissionData::Progress progress);
    Sequence AddGainNum();

    Ref<Slider> missionProgressSlider_;
    Ref<Text> itemCounttext_;
    Ref<Object> prize_, awardChestIcon_;
    Ref<ItemIconControl> awardItemIconCtrl_;
    int shownStage_ = 0;
    SequenceHandle filling_;
};

class CollectMissionDlgControl : public Component {
    COMPONENT(CollectMissionDlgControl, Component)
  public:
    int mission = 11;
    void onStart() override;
    void onUpdate() override;

  private:
    void addStage(int level);

    Ref<Image> targetIcon_;
    Ref<Text> tipText_, TimeText_, BarText_;
    Ref<Slider> Bar_;
    Ref<Object> ItemList_;
    int shownSecond_ = -2;
};

class CollectiMissionAwardItemControl : public Component {
    COMPONENT(CollectiMissionAwardItemControl, Component)
  public:
    enum CollectMissionLevelState { awardGot, collecting, beLock };
    void SetInfo(int level, const MissionLevelInfo& info, CollectMissionLevelState state);

  private:
    Ref<Image> back_;
    Ref<Text> numberText_, countText_;
    Ref<Object> goods_, tick_, lock_;
};

}  // namespace game
