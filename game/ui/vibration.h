// Short vibrations, which the player can switch off.
#pragma once

namespace game {

namespace Vibration {
bool isOn();
void setOn(bool isOpen);
}  // namespace Vibration

namespace PhoneVibrate {
void vibrate(int level);  // 1 soft, 2 medium, 3 strong
}

}  // namespace game
