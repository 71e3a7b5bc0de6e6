// A piece in flight that an ejector has thrown out.
#pragma once

#include <string_view>

#include "engine/level/object_shadow.h"
#include "platform/motion/clip_player.h"

namespace engine {

class TrophyJewel : public Component {
    COMPONENT(TrophyJewel, Component)
  public:
    Ref<SpriteRenderer> icon;
    Ref<ObjectShadow> shadow;

    // Its arrival: 0 becomes a piece, 1 falls into a nest.
    void flyToTarget(int index);

    void onEnable() override;

  private:
    Ref<ClipPlayer> clips_;
    Ref<Object> trail_;
};

}  // namespace engine
