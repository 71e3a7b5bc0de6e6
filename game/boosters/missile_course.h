// How a missile flies: straight up from its place, round in a bow until it faces its target, and then faster
// and faster into it. Plain numbers, stepped at a fixed rate; FlyingMissile shows them.
#pragma once

#include "platform/base/geometry.h"

namespace game {

using platform::Vec2;

class MissileCourse {
  public:
    enum class State { launch, rotate, attack, arrived };
    static constexpr float stepTime = 0.02f;  // seconds
    static constexpr float longestFlight = 5;

    Vec2 position;
    float angle = 0;  // degrees counter-clockwise; 0 flies up
    State state = State::launch;

    // It keeps to a board of so many columns, of which `top` is the last row that is shown. It has arrived
    // after the longest flight at the latest.
    void step(Vec2 target, int columns, int top);
    // From now on there is another target, or it stands elsewhere.
    void changeTarget();
    bool fast() const { return speed_ >= 0.3f; }

  private:
    float angleTo(Vec2 target) const;  // positive when it lies to the left
    void launch(Vec2 target);
    void rotate(Vec2 target, int columns, int top);
    float turnAtSides(int columns) const;
    void attack(Vec2 target);
    void move();
    void arrive(Vec2 target);

    float speed_ = 0;     // cells a step
    float timer_ = 0;     // in this state
    float flown_ = 0;     // altogether
    float turned_ = 0;    // degrees, since it began to turn
    float turnRate_ = 0;  // less for a target right ahead; chosen by the first step
    float side_ = 0;      // to which it turns: 1 left, -1 right; chosen when it begins to
    bool slowsDown_ = false;
};

}  // namespace game
