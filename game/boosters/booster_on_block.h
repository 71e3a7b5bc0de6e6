// The armed booster, aimed at an obstacle or at what lies under a curtain. On pieces the controller uses it
// itself.
#pragma once

#include "platform/base/geometry.h"

namespace game {

void useBoosterOnBlock(platform::Vec3 point);  // of the board

}  // namespace game
