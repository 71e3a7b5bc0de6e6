// Short vibrations of the device, unless the player wants none.
#pragma once

namespace engine {

void vibrate(int times = 1);  // a tenth of a second apart
void vibrateSoftly();

}  // namespace engine
