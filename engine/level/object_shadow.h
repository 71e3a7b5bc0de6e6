// The soft shadow of things that fly over the board. It lies beneath its object and moves away from it the
// higher the object flies; the setting "showShadow" switches all of them.
#pragma once

#include "platform/drawing/sprite_renderer.h"
#include "platform/motion/tween.h"

namespace engine {

class ObjectShadow : public Component {
    COMPONENT(ObjectShadow, Component)
  public:
    bool turnsWithObject = false;  // turns with the object
    bool usesOwnPicture = false;   // of the object's own picture, not of the largest one on or below it
    float startHeight = 0;         // when switched on; 0 keeps the height
    float riseTime = 0;            // rises that long when switched on
    int sortingOrder = 0;
    float elevation = 1;  // of the object over its shadow

    // Each of these replaces the one before.
    void moveAway(float duration, float toscale);
    void approach(float duration);
    void approachAtEnd(float flyTime, float duration);  // down when the flight ends
    void moveAwayAfter(float waitTime, float duration);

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
