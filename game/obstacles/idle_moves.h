// Small movements that something makes by itself now and then: it winks, looks around, shakes a foot. Its
// ClipPlayer on the same object has the clips:
//
//   <IdleMoves clips="Wink; Look" every="2 5" chance="0.5"/>
#pragma once

#include <string>
#include <vector>

#include "platform/motion/clip_player.h"

namespace game {

class IdleMoves : public Component {
    COMPONENT(IdleMoves, Component)
  public:
    void onEnable() override;
    void onUpdate() override;

  private:
    static float draw(Vec2 range);

    std::vector<std::string> clips_;
    Vec2 every_{3, 6};  // seconds between two chances, from and to
    Vec2 rest_;         // the same after one that was taken; 0 0: no longer
    float chance_ = 1;
    float left_ = 0;
    Ref<ClipPlayer> player_;
};

}  // namespace game
