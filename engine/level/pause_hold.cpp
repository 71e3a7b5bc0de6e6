#include "engine/level/pause_hold.h"

#include "engine/board/live_level.h"
#include "engine/level/tell_level.h"

namespace engine {

void PauseHold::release() {
    if (!std::exchange(held_, false) || !level_ || --level_->holds.pauses > 0) return;
    // With the next tick: this may be the end of a window or of a whole scene.
    tellLevelLater(&LevelController::goOn);
}

}  // namespace engine
