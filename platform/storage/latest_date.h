// The latest date at which the player's settings were ever written, a text in UTC among them. The last one
// may be another: clocks are set back.
#pragma once

#include <string_view>

namespace platform {

inline constexpr std::string_view latestDate = "latest_written";

}  // namespace platform
