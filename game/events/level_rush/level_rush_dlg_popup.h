// The window of a level rush (UI/Events/levelRushPop): who is where, and how long it still takes. Once the
// time is over it shows the result, and closing it takes the prize.
#pragma once

#include "engine/core/event_system.h"
#include "game/events/level_rush/level_rush_rivals.h"
#include "game/ui/heads/head_control.h"
#include "platform/drawing/text.h"

namespace game {

// One racer.
class LevelRushItemControl : public Component {
    COMPONENT(LevelRushItemControl, Component)
  public:
    void OnUpdateData(const LevelRushRobotData& data, int rank, bool isPlayer);
    void OnAwardClick();  // the chest of the first one tells what is in it

  private:
    Ref<Image> bg_, rankNumRoot_;
    Ref<HeadControl> headCtrl_;
    Ref<Text> nickNameText_, rankText_, scoreText_;
    Ref<Object> awardBtn_, awardPreviewPanel_, goods_;
    Ref<Object> editPlayerInfo_;  // the player's own head opens the profile
};

class LevelRushDlgPopup : public Component {
    COMPONENT(LevelRushDlgPopup, Component)
  public:
    void onCreate() override;
    void onStart() override;
    void onUpdate() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void OnPlayBtnClick();

  private:
    static const engine::EventTable<LevelRushDlgPopup> events;
    void show();
    void showRacers();

    std::vector<Ref<LevelRushItemControl>> itemControls_;  // from the first place on
    Ref<Text> timeText_, settlementRank_, getAwardText_;
    Ref<Object> racingGo_, settlementGo_, settleMentRewardIcon_;
    bool decided_ = false;
    int timeLeft_ = -1;  // as it is shown
};

}  // namespace game
