// Outside services that nobody waits for: they begin once a scene of the game is up.
#pragma once

namespace game {

// When a scene has been loaded; each begins when its time has come.
void beginLateServices();

}  // namespace game
