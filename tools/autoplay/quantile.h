// What the reports of played levels count with.
#pragma once

#include <algorithm>
#include <vector>

namespace tools {

// The value that a share of the list lies below; 0 for an empty one.
inline int quantile(std::vector<int> values, double share) {
    if (values.empty()) return 0;
    const auto place = values.begin() + std::ptrdiff_t(double(values.size() - 1) * share);
    std::ranges::nth_element(values, place);
    return *place;
}

inline int percent(int part, int all) { return all > 0 ? int(100.0 * part / all + 0.5) : 0; }

}  // namespace tools
