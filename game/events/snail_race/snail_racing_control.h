// The window of the snail race (UI/Events/snailRacingDlg): a stalk of eleven platforms, 25,000 high. It shows
// the snail where it was the last time, plays what has happened since, and the view goes along.
#pragma once

#include "game/events/snail_race/snail_climb.h"
#include "game/events/snail_race/snail_control.h"
#include "game/ui/goods/preview_bubble.h"
#include "platform/drawing/text.h"
#include "platform/motion/tween.h"
#include "platform/ui/scroll_view.h"

namespace game {

class SnailFloorControl;
struct SnailRacingFloorInfo;

class SnailRacingControl : public Component {
    COMPONENT(SnailRacingControl, Component)
  public:
    void onStart() override;
    void onUpdate() override;
    void ShowTips(const Object& chest, const SnailRacingFloorInfo& floor);

  private:
    void InitFloor(SnailState shown);
    float step() const { return step_; }
    void setStep(float step);  // the snail and the bars
    float contentY() const;
    void setContentY(float y);
    void follow();      // the view, unless the player holds it
    void showAround();  // platforms in view, and what lies far behind them
    void drag();        // the player looks around by himself

    Sequence DisplayChange(SnailState before, SnailState now);
    Sequence changeBalloons(int count);
    Sequence climb(int to);
    Sequence fall(int to);
    Sequence appear();  // once up to the last chest, and back

    const SnailRacingInfo* snailRacingInfo_ = nullptr;  // a row of the table
    float step_ = 0;
    bool follows_ = false, beDraged_ = false;
    int lastTime_ = -2;  // seconds left, as shown
    TweenHandle looking_;

    Ref<ScrollView> scroll_;
    Ref<Object> tower_, floors_, bg1Content_, bg2Content_, time_, hint_;
    Ref<SnailControl> snail_;
    Ref<Text> timeText_;
    Ref<PreviewBubble> tip_;
    std::vector<Ref<SnailFloorControl>> snailFloorCtrlArray_;  // by platform
};

// A cloud that drifts behind the stalk, and comes back at the other side.
class SnailRacingCloudMove : public Component {
    COMPONENT(SnailRacingCloudMove, Component)
  public:
    void onStart() override;
    void onUpdate() override;

  private:
    float speed_ = 25, speedrange_ = 40;
};

}  // namespace game
