#include "game/ui/vibration.h"

#include "engine/core/stored_value.h"
#include "game/online/fire_base_ab_version.h"
#include "platform/services/device.h"

namespace game {

namespace {
engine::Stored<int> vibrateOn{"vibrate_on", 1};
}

bool VibrateManager::IsOpenVibrate() { return vibrateOn == 1; }
void VibrateManager::SetVibrateMode(bool isOpen) { vibrateOn = isOpen; }

void PhoneVibrate::LightVibrate(int level) {
    if (!FireBaseABVersion::GetABValue(FireBaseABVersion::AB_Vibrate) || !VibrateManager::IsOpenVibrate())
        return;
    platform::Device::shared().vibrate(level == 1 ? 15 : level == 3 ? 50 : 25);
}

}  // namespace game
