// The soft shadow of things that fly over the board. It lies beneath its object and moves away from it the
// higher the object flies; the setting "showShadow" switches all of them.
#pragma once

#include "platform/drawing/sprite_renderer.h"
#include "platform/motion/tween.h"

namespace engine {

using namespace platform;

class Do_VazeZirode2DUdirod : public Component {
    COMPONENT(Do_VazeZirode2DUdirod, Component)
  public:
    bool IsFollowUp = false;         // turns with the object
    bool IsOnCurrentObject = false;  // of the object's own picture, not of the largest one on or below it
    float ObjectHeight = 0;          // when switched on; 0 keeps the height
    float FarFromTime = 0;           // rises that long when switched on
    int SortingOrder = 0;
    float HeightZ = 1;  // of the object over its shadow

    // Each of these replaces the one before.
    void ShadowFarFromObject(float duration, float toscale);
    void ShadowCloseToObject(float duration);
    void ShadowCloseToObject_Countdown(float flytime, float duration);  // down when the flight ends
    void ShadowFarFromObject_Startnow(float waittime, float duration);

    void onEnable() override;
    void onLateUpdate() override { place(); }
    void onDisable() override;

  private:
    void place();
    void moveHeight(float wait, float duration, float to);

    Ref<SpriteRenderer> source_;
    Ref<SpriteRenderer> shadow_;
    TweenHandle movement_;  // of the height
};

}  // namespace engine
