// What commands of driver scripts share that concern a running level.
#pragma once

#include <string>

namespace platform {
class Driver;
}

namespace engine {

// Until the board rests, or the level has ended. Throws a ScriptError when none runs.
void waitForTurn(platform::Driver& driver);
std::string targetsText();  // "crate 6, red 20": what is left

}  // namespace engine
