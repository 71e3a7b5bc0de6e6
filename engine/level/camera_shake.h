// Shakes what the camera shows, on which it stands. Shakes of blasts keep half a second apart, and wait while
// something larger gathers force. In scenes without one, and so without a board, nothing shakes.
#pragma once

#include "engine/core/singleton.h"
#include "platform/motion/tween.h"

namespace engine {

using platform::Shake;

class CameraShake : public Component {
    COMPONENT(CameraShake, Component)
  public:
    static void blast(const Shake& shake = {}, bool always = false);  // `always`: whatever else shakes
    static void tremble(const Shake& shake);
    // In place of the one that runs. The first keeps its strength, and no blast is felt meanwhile; the second
    // dies away.
    static void trembleTwice(const Shake& first, const Shake& second);

    void onCreate() override { current = this; }

  private:
    static inline Ref<CameraShake> current;

    bool mayShake();
    void begin(const Shake& shake);  // not while another one runs

    TweenHandle running_;
    double lastShake_ = -1;  // when one was last let through
    double gathersUntil_ = 0;
};

}  // namespace engine
