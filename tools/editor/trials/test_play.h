// Plays the level that the editor has in hand, in the same window, and leads back to it.
#pragma once

#include "tools/autoplay/auto_test_robot.h"

namespace tools::TestPlay {

void start();
void watch(WatchedTest test);  // the automatic player, also on other levels
void backToEditor();
bool running();  // a level is played, or what came after it is shown

}  // namespace tools::TestPlay
