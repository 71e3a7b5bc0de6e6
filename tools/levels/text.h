// Taking the lines of a level's source apart.
#pragma once

#include <algorithm>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/enum_names.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "tools/levels/source.h"

namespace tools::levels {

using platform::concat;
using platform::trim;

inline std::pair<std::string_view, std::string_view> wordAndRest(std::string_view text) {
    const size_t blank = std::min(text.find(' '), text.size());
    return {text.substr(0, blank), trim(text.substr(blank))};
}

// Without blanks around them; empty ones are left out.
inline std::vector<std::string_view> parts(std::string_view text, char separator) {
    auto list = platform::split(text, separator);
    for (std::string_view& part : list) part = trim(part);
    std::erase(list, std::string_view());
    return list;
}

inline int numberOf(std::string_view text, int low, int high) {
    const auto number = platform::parseInt(text);
    if (!number || *number < low || *number > high)
        throw Fault(concat("\"", text, "\" is no number from ", low, " to ", high));
    return int(*number);
}

// "red 20" as a name and an amount, which may be missing.
inline std::pair<std::string_view, int> named(std::string_view text, int missing) {
    const size_t blank = text.rfind(' ');
    if (blank != text.npos)
        if (const auto number = platform::parseInt(text.substr(blank + 1)))
            return {trim(text.substr(0, blank)), int(*number)};
    return {text, missing};
}

template <class Enum>
Enum memberOf(std::string_view name, std::string_view what) {
    if (const auto member = engine::enumByName<Enum>(name)) return *member;
    throw Fault(concat("there is no ", what, " \"", name, "\""));
}

}  // namespace tools::levels
