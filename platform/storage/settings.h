// The stored settings: whole numbers, fractions and texts under text keys, which survive the program. They
// live in memory; the frame loop writes them once at the end of a frame in which they changed, and at pause
// and quit. All are one file, which is replaced as a whole: what belongs together is changed in one frame,
// and a program that is killed at any moment has kept all of it or nothing.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>

#include "platform/storage/json_forward.h"

namespace platform {

class Settings {
  public:
    static Settings& shared();

    // Reads the file of the user folder. A damaged one is kept aside and named in the log, and its copy is
    // used instead.
    void load();

    // The other number kind is converted; a missing key or a text gives the default.
    int getInt(std::string_view key, int fallback = 0) const;
    int64_t getInt64(std::string_view key, int64_t fallback = 0) const;
    float getFloat(std::string_view key, float fallback = 0) const;
    std::string getText(std::string_view key, std::string_view fallback = {}) const;
    bool has(std::string_view key) const;

    void setInt(std::string_view key, int64_t value);
    void setFloat(std::string_view key, float value);
    void setText(std::string_view key, std::string_view value);
    void remove(std::string_view key);

    // All whose names contain the word, in a record and back: what the record lacks is gone then.
    void copyTo(Json& record, std::string_view word) const;
    void takeFrom(const Json& record, std::string_view word);
    void clear();

    // Writes now if anything changed. The frame loop calls this at the end of each frame, at pause and at
    // quit, so that nobody else needs to ask for it.
    bool writeIfChanged();
    static constexpr std::string_view written = "last_written";  // when, in UTC
    bool failing() const { return failed_; }  // what has changed since some frame isn't kept

  private:
    struct Hash {
        using is_transparent = void;
        size_t operator()(std::string_view text) const { return std::hash<std::string_view>{}(text); }
    };
    using Stored = std::variant<int64_t, double, std::string>;

    void store(std::string_view key, Stored value);

    std::unordered_map<std::string, Stored, Hash, std::equal_to<>> values_;
    bool changed_ = false;
    bool failed_ = false;  // the last attempt to write
};

}  // namespace platform
