// The looks of a level's bars, which tell its difficulty or kind: "easy", "hard", "extreme", "loop", "gold".
// Their pictures end in the look's name.
#pragma once

#include <string>
#include <string_view>

#include "platform/scene/component.h"

namespace game {

std::string_view levelLook();  // of the level being played
bool isGoldLevel();            // whose target is gold

// Beside an image: shows the picture of the level's look, "topBar_hard" for pictures="topBar_".
class LevelLook : public Component {
    COMPONENT(LevelLook, Component)
  public:
    void onEnable() override;

  private:
    std::string pictures_;
};

}  // namespace game
