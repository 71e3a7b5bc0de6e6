// Small things on the map: the ground of its land, clouds that move as they like, and the signpost to the
// next page.
#pragma once

#include <string>
#include <vector>

#include "platform/drawing/image.h"
#include "platform/motion/state_machine.h"

namespace game {

using namespace platform;

// Plays one state of its machine after the other, at random.
class MapcloudControl : public Component {
    COMPONENT(MapcloudControl, Component)
  public:
    void onStart() override;
    void onUpdate() override;

  private:
    void play(const std::vector<std::string>& states);

    Ref<StateMachine> Ani_;
    std::vector<std::string> RandomAniName_, RandomAniName2_;  // later ones, and those to begin with
    float RefreshTime_ = 0;
};

// The land under the road. Its three pictures fit onto each other in any order.
class MapGround : public Component {
    COMPONENT(MapGround, Component)
  public:
    void onCreate() override;

  private:
    std::vector<Picture> pictures_;
    std::vector<Ref<Image>> tiles_;  // upwards
};

class NextMapBtnControl : public Component {
    COMPONENT(NextMapBtnControl, Component)
  public:
    void show(bool open);
    void BtnClick();

  private:
    Ref<Object> LockBtn_, OpenBtn_;
};

}  // namespace game
