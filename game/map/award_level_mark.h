// The mark on a level of the map that carries a prize of the lucky wheel (content/tables/game/LuckySpin.tsv).
// A tap opens the wheel for that level, and the mark goes when the prize was taken.
#pragma once

#include "platform/scene/object.h"

namespace game {

class AwardLevelMark : public Component {
    COMPONENT(AwardLevelMark, Component)
  public:
    int levelId = 0;
    void openWheel();
};

}  // namespace game
