// A platform in the window of the snail race (UI/Events/snailFloor) with the steps that lead to it and its
// chest.
#pragma once

#include "platform/drawing/image.h"
#include "platform/motion/clip_player.h"
#include "platform/ui/slider.h"

namespace game {

using namespace platform;

struct SnailRacingFloorInfo;

class SnailFloorControl : public Component {
    COMPONENT(SnailFloorControl, Component)
  public:
    enum class chestState { beLock, canOpen, opened };

    void Init(const SnailRacingFloorInfo& floor, chestState state);
    void UpdateFloorIndex(float step);  // where the snail is, also between two steps
    void UpdateChest(chestState state);
    void OnClaimBtnClick();  // takes the goods, or tells what they are
    void ShowAwards();

  private:
    const SnailRacingFloorInfo* floorInfo_ = nullptr;  // a row of the table
    chestState chestState_ = chestState::beLock;
    int shownStep_ = -1;
    Ref<Slider> slider_;
    Ref<Object> signs_;  // the numbers of the steps
    Ref<Object> chest_, claim_;
    Ref<Image> chestImage_;
    Ref<ClipPlayer> chestClips_;
};

}  // namespace game
