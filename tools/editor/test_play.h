// Plays the level that the editor has in hand, in the same window, and leads back to it.
#pragma once

namespace tools::TestPlay {

void Start();
void Back();
bool running();  // a level is played, or what came after it is shown

}  // namespace tools::TestPlay
