// Short vibrations, which the player can switch off.
#pragma once

namespace game {

namespace VibrateManager {
bool IsOpenVibrate();
void SetVibrateMode(bool isOpen);
}  // namespace VibrateManager

namespace PhoneVibrate {
void LightVibrate(int level);  // 1 soft, 2 medium, 3 strong
}

}  // namespace game
