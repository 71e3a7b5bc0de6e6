// The advertisement between levels that is on the screen right now. Who shows one notes it here and resets
// `level` when it has closed; what is left over tells that the player ended the game in the middle of it.
#pragma once

#include <string_view>

#include "engine/core/stored_value.h"

namespace game::OpenInterstitial {

inline engine::Stored<int> level{"IntrsLevel", -1};          // after which it came
inline engine::Stored<std::string> adapter{"IntrsAdapter"};  // the network that it is from

// Nothing while there is none. `step` is the report's: "intrsquit".
void report(std::string_view step);

}  // namespace game::OpenInterstitial
