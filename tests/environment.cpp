// Part of every test program: without a display and a sound card tests run as well, also when started by
// hand.
#include <stdlib.h>

[[maybe_unused]] static const bool ready = [] {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    return true;
}();
