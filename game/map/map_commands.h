// What driver commands beside the map's own do there.
#pragma once

#include "platform/driver/driver.h"

namespace game {

// The first building's box waits to be opened: that, and what is in it is taken. Nothing while a window is
// open.
void takePresent(platform::Driver& driver);

}  // namespace game
