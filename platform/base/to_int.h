// Fractions as whole numbers. A plain conversion of what an int can't hold, such as the seconds after somebody
// set the clock on by a century, may give anything.
#pragma once

#include <algorithm>
#include <cmath>
#include <limits>

namespace platform {

// Cut off, or the nearest that there is.
inline int toInt(double number) {
    constexpr double least = std::numeric_limits<int>::min(), most = std::numeric_limits<int>::max();
    return std::isnan(number) ? 0 : int(std::clamp(number, least, most));
}

}  // namespace platform
