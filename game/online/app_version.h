// The program's version: to greet an update with a gift, and to say when there is a newer one.
#pragma once

#include <compare>
#include <string>
#include <string_view>

namespace game {

struct AppVersion {
    int major = 0, minor = 0, patch = 0;

    // A text that is no version gives 0.0.0.
    static AppVersion parse(std::string_view text);
    static AppVersion current();
    std::string text() const;  // "1.8.6"
    auto operator<=>(const AppVersion&) const = default;
};

}  // namespace game
