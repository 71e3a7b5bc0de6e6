// Fills the hook slots that only pass a question on to the level being played, its controller and its pieces.
// The game calls it once at start-up, before it fills the slots that it answers itself.
#pragma once

namespace engine {

void fillLevelHooks();

}  // namespace engine
