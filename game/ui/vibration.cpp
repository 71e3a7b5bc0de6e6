#include "game/ui/vibration.h"

#include "engine/core/stored_value.h"
#include "game/online/feature_values.h"

namespace game {

namespace {
engine::Stored<int> vibrateOn{"vibrate_on", 1};
}

bool Vibration::isOffered() { return FeatureValues::valueOf(FeatureValues::vibration) != 0; }
bool Vibration::isOn() { return isOffered() && vibrateOn == 1; }
void Vibration::setOn(bool on) { vibrateOn = on; }

}  // namespace game
