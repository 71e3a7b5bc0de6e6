// Small things on the map: the ground of its land, clouds that move as they like, and the signpost to the
// next page.
#pragma once

#include <string>
#include <vector>

#include "platform/drawing/image.h"
#include "platform/motion/state_machine.h"

namespace game {

// Plays one state of its machine after the other, at random.
class MapCloud : public Component {
    COMPONENT(MapCloud, Component)
  public:
    void onStart() override;
    void onUpdate() override;

  private:
    void play(const std::vector<std::string>& states);

    Ref<StateMachine> machine_;
    Ref<Image> look_;                                   // white, where the land has no clouds of its own
    std::vector<std::string> laterClips_, firstClips_;  // later ones, and those to begin with
    float refreshTime_ = 0;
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

class NextMapButton : public Component {
    COMPONENT(NextMapButton, Component)
  public:
    void show(bool open);
    void turnPage();

  private:
    Ref<Object> lockedLook_, openLook_;
};

}  // namespace game
