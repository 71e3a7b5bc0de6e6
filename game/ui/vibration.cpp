#include "game/ui/vibration.h"

#include "engine/core/stored_value.h"
#include "game/online/feature_values.h"
#include "platform/services/device.h"

namespace game {

namespace {
engine::Stored<int> vibrateOn{"vibrate_on", 1};
}

bool Vibration::isOn() { return vibrateOn == 1; }
void Vibration::setOn(bool isOpen) { vibrateOn = isOpen; }

void PhoneVibrate::vibrate(int level) {
    if (!FeatureValues::valueOf(FeatureValues::vibration) || !Vibration::isOn()) return;
    platform::Device::shared().vibrate(level == 1 ? 15 : level == 3 ? 50 : 25);
}

}  // namespace game
