#include "engine/level/camera_shake.h"

#include "engine/board/live_level.h"
#include "engine/level/board_effects.h"
#include "platform/base/clock.h"
#include "platform/drawing/camera.h"

namespace engine {

namespace {

constexpr double shakeWaitTimeMax = 0.5;
constexpr float randomness = 9;  // degrees

}  // namespace

DESCRIBE(CameraShake) {}

const EventTable<CameraShake> CameraShake::events = {
    {"EVENT_SHAKE_BY_JOLTIXEFFECT", &CameraShake::onBlast},
    {"EVENT_SHAKE_SCREEN", &CameraShake::onShake},
    {"EVENT_SHAKE_BYJOLTIXEFFECT2", &CameraShake::onTwoShakes},
    {"EVENT_SET_SHAKE_ORB_WAITTIMEBOO", &CameraShake::onOrbFlag},
};

// Several blasts of one frame pass together: all of them are felt, the first is seen.
bool CameraShake::mayShake() {
    const double now = gameClock().now();
    if (now != lastShake_ && !reached(now - lastShake_, shakeWaitTimeMax)) return false;
    lastShake_ = now;
    return !liveLevel().colorBombGathers;
}

void CameraShake::shakeOnce(const Shaking& shaking) {
    if (running_.running()) return;
    running_ = shake(*object().get<Camera>(),
                     Shake{shaking.duration, shaking.strength, shaking.num, randomness, true});
}

void CameraShake::onBlast(const Payload& payload) {
    const bool ignoreWaitTime = payload.get(2, false);
    if (!mayShake() && !ignoreWaitTime) return;
    shakeOnce({payload.get(0, 0.5f), payload.get(1, 20), {0.2f, 0.2f}});
    BoardEffects::vibrate();
}

CameraShake::Shaking CameraShake::readShaking(const Payload& payload, int first) {
    return {payload[first].asFloat(),
            payload[first + 1].asInt(),
            {payload[first + 2].asFloat(), payload[first + 3].asFloat()}};
}

void CameraShake::onShake(const Payload& payload) {
    if (mayShake()) shakeOnce(readShaking(payload, 0));
}

// In place of the one that runs. The first keeps its strength, the second dies away.
void CameraShake::onTwoShakes(const Payload& payload) {
    running_.stop();
    Camera& camera = *object().get<Camera>();
    const Shaking one = readShaking(payload, 0), two = readShaking(payload, 4);
    liveLevel().colorBombGathers = true;
    running_ = chain()
                   .add(shake(camera, Shake{one.duration, one.strength, one.num, randomness, false}))
                   .add(shake(camera, Shake{two.duration, two.strength, two.num, randomness, true}))
                   .onEnd([level = LevelRef()] {
                       if (level) level->colorBombGathers = false;
                   });
}

void CameraShake::onOrbFlag(const Payload& payload) { liveLevel().colorBombGathers = payload[0].asBool(); }

}  // namespace engine
