// What a piece's template gives it to show itself with. Any part may be missing.
#pragma once

#include "platform/motion/clip_player.h"
#include "platform/motion/state_machine.h"

namespace engine {

using namespace platform;

struct JewelParts {
    Ref<Object> picture, powerUpPicture;
    Ref<Object> iceShell;
    Ref<Object> hintGlow;          // lights it up while the hint points at it
    Ref<Object> twinkle;           // shown now and then while it rests; hides itself
    Ref<Object> windmill, charge;  // of a colour bomb: its wheel, and what shows while it shoots
    Ref<Object> colorChange;       // of a bubble
    Ref<ClipPlayer> clipPlayer;    // plays the piece's named clips on its own object
    Ref<StateMachine> animator;    // with "beHit", "lev", "idle_ran"
};

}  // namespace engine
