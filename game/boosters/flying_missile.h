// Carries a missile's picture to its target and lets it go out there. Whoever launches it chooses the target
// and makes the hit.
#pragma once

#include "game/boosters/missile_course.h"
#include "platform/scene/component.h"

namespace game {

class FlyingMissile : public Component {
    COMPONENT(FlyingMissile, Component)
  public:
    void launch(Vec2 target);
    void rotateToChangeTarget(Vec2 target);  // it flies on to another one
    bool arrived() const { return course_.state == MissileCourse::State::arrived; }

    void onUpdate() override;

  private:
    Sequence begin();
    Sequence end();
    void show();

    MissileCourse course_, before_;  // now, and a step ago
    Vec2 targetPosition_;
    bool flies_ = false, near_ = false;
    float rest_ = 0;  // seconds since the last step
};

}  // namespace game
