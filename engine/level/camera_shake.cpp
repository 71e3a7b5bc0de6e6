#include "engine/level/camera_shake.h"

#include "engine/core/vibration.h"
#include "platform/base/clock.h"
#include "platform/drawing/camera.h"

namespace engine {

namespace {

constexpr double shakeWaitTimeMax = 0.5;

Tween shakeCamera(CameraShake& owner, Shake how, bool fades) {
    how.randomness = 9;
    how.fades = fades;
    return shake(*owner.object().get<Camera>(), how);
}

}  // namespace

DESCRIBE(CameraShake) {}

// Several blasts of one frame pass together: all of them are felt, the first is seen.
bool CameraShake::mayShake() {
    const double now = gameClock().now();
    if (now != lastShake_ && !reached(now - lastShake_, shakeWaitTimeMax)) return false;
    lastShake_ = now;
    return now >= gathersUntil_;
}

void CameraShake::begin(const Shake& shake) {
    if (!running_.running()) running_ = shakeCamera(*this, shake, true);
}

void CameraShake::blast(const Shake& shake, bool always) {
    if (!current || (!current->mayShake() && !always)) return;
    current->begin(shake);
    vibrate();
}

void CameraShake::tremble(const Shake& shake) {
    if (current && current->mayShake()) current->begin(shake);
}

void CameraShake::trembleTwice(const Shake& first, const Shake& second) {
    if (!current) return;
    current->running_.stop();
    current->gathersUntil_ = gameClock().now() + first.seconds;
    current->running_ =
        chain().add(shakeCamera(*current, first, false)).add(shakeCamera(*current, second, true));
}

}  // namespace engine
