// Shakes what the camera shows, on which it stands. Everybody asks for shakes on the event bus; those of
// blasts keep half a second apart, and wait while a colour bomb gathers force.
#pragma once

#include "engine/core/event_system.h"
#include "platform/motion/tween.h"

namespace engine {

class CameraShake : public Component {
    COMPONENT(CameraShake, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    struct Shaking {
        float duration;
        int num;  // swings
        Vec2 strength;
    };
    static Shaking readShaking(const Payload& payload, int first);

    bool mayShake();
    void shakeOnce(const Shaking& shaking);  // not while another one runs

    void onBlast(const Payload& payload);      // [duration, swings, [whatever else shakes]]
    void onShake(const Payload& payload);      // [duration, swings, x, y]
    void onTwoShakes(const Payload& payload);  // the same twice
    void onOrbFlag(const Payload& payload);
    static const EventTable<CameraShake> events;

    TweenHandle running_;
    double lastShake_ = -1;  // when one was last let through
};

}  // namespace engine
