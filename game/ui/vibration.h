// The player's switch for vibrations (engine/core/vibration.h).
#pragma once

namespace game::Vibration {

bool isOffered();
bool isOn();
void setOn(bool on);

}  // namespace game::Vibration
