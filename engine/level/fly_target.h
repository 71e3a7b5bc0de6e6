// The clips that collected things play on their way to the top bar and where they arrive.
#pragma once

#include <string>
#include <string_view>

#include "platform/drawing/sprite_renderer.h"
#include "platform/motion/clip_player.h"

namespace engine {

using namespace platform;

class Kw_flyTarget_2Control : public Component {
    COMPONENT(Kw_flyTarget_2Control, Component)
  public:
    // Nobody fetches things in mini games: there they fade by themselves.
    static inline bool isMiniGame = false;

    void GemAni(float time);
    // In its place in the top bar: its own arrival, or else the clip. Answers how long that takes.
    float PlayEnd(std::string_view clip);

    void onEnable() override;

  private:
    Sequence arrive(float wait);
    void playArrival();
    void raise(int order);
    void HideSelf();

    Ref<ClipPlayer> Ani_;      // of the flying picture
    Ref<ClipPlayer> PlayAni_;  // of the arrival: the clip PlayAniName + "Start"
    std::string PlayAniName_, FlyTarget_;
    Ref<SpriteRenderer> GemPic_;
    float HideTime_ = 1.5f;
};

}  // namespace engine
