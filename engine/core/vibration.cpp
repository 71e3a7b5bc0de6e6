#include "engine/core/vibration.h"

#include "engine/core/hooks.h"
#include "platform/motion/tween.h"
#include "platform/services/device.h"

namespace engine {

namespace {

constexpr int soft = 15, firm = 25;  // milliseconds

void pulse(int milliseconds) {
    if (GameHooks::instance().mayVibrate()) Device::shared().vibrate(milliseconds);
}

}  // namespace

void vibrate(int times) {
    pulse(firm);
    if (times > 1) chain().wait(0.1f).call([] { pulse(firm); }).loop(times - 1);
}

void vibrateSoftly() { pulse(soft); }

}  // namespace engine
