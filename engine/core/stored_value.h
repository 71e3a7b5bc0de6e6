// One value of the player that lives in the stored settings. It reads and writes like a plain variable; what
// was written is kept from the end of the frame on, together with everything else that the frame changed.
//
//   Stored<int> completedLevel{"completed_level"};
//   completedLevel = 12;
//
// Settings can be damaged or edited: a number for which that matters names its range, and reads as the
// nearest within.
//
//   Stored<int> openedLevel{"opened_level", 1, {1, mostLevels}};
#pragma once

#include <algorithm>
#include <limits>
#include <string>
#include <string_view>
#include <type_traits>

#include "platform/storage/settings.h"

namespace engine {

struct StoredRange {
    int least = std::numeric_limits<int>::min(), most = std::numeric_limits<int>::max();
    const int* mostNow = nullptr;  // reads as no more than that, and what was stored stays
};

template <class T>
class Stored {
    static_assert(std::is_same_v<T, int> || std::is_same_v<T, float> || std::is_same_v<T, std::string>);

  public:
    // `key` is a literal.
    constexpr explicit Stored(std::string_view key, T fallback = {}, StoredRange range = {})
        : key_(key), fallback_(std::move(fallback)), range_(range) {}
    Stored(const Stored&) = delete;  // a copy would be a second name of the same value

    operator T() const { return get(); }
    T get() const {
        const platform::Settings& settings = platform::Settings::shared();
        if constexpr (std::is_same_v<T, int>)
            return std::clamp(settings.getInt(key_, fallback_), range_.least,
                              range_.mostNow ? std::max(*range_.mostNow, range_.least) : range_.most);
        else if constexpr (std::is_same_v<T, float>)
            return settings.getFloat(key_, fallback_);
        else
            return settings.getText(key_, fallback_);
    }

    Stored& operator=(const T& value) {
        platform::Settings& settings = platform::Settings::shared();
        if constexpr (std::is_same_v<T, int>)
            settings.setInt(key_, value);
        else if constexpr (std::is_same_v<T, float>)
            settings.setFloat(key_, value);
        else
            settings.setText(key_, value);
        return *this;
    }
    Stored& operator=(const Stored& other) { return *this = other.get(); }
    Stored& operator+=(const T& value) {
        if constexpr (std::is_same_v<T, int>)
            return *this = int(std::clamp<int64_t>(int64_t(get()) + value, range_.least, range_.most));
        else
            return *this = get() + value;
    }

    // Until then it reads as its first value.
    bool exists() const { return platform::Settings::shared().has(key_); }
    void reset() { platform::Settings::shared().remove(key_); }
    std::string_view key() const { return key_; }

  private:
    std::string_view key_;
    T fallback_;
    StoredRange range_;  // of whole numbers
};

}  // namespace engine
