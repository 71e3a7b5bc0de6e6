// A piece in flight that an ejector has thrown out.
#pragma once

#include <string_view>

#include "engine/level/object_shadow.h"
#include "platform/motion/clip_player.h"

namespace engine {

class Kw_TrophyJewel : public Component {
    COMPONENT(Kw_TrophyJewel, Component)
  public:
    Ref<SpriteRenderer> icon;
    Ref<Do_VazeZirode2DUdirod> shadow;

    // Its arrival: 0 becomes a piece, 1 falls into a nest.
    void ToTarget(int index);

    void onEnable() override;

  private:
    Ref<ClipPlayer> ani_;
    Ref<Object> Jewel_trail_;
};

}  // namespace engine
