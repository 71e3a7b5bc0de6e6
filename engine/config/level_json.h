// Reading the JSON of level files and of saved items. Whatever is missing or of another kind throws a
// LevelFileError, whose text says where; the file's reader adds the file and writes the one line into the
// log.
#pragma once

#include <cmath>
#include <stdexcept>
#include <string>
#include <string_view>

#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/storage/json.h"

namespace engine {

using platform::Json;

struct LevelFileError : std::runtime_error {
    using runtime_error::runtime_error;
};

// A whole number, also written as a fraction or a text.
inline int intOf(const Json& value) {
    double number = NAN;
    if (value.is_number())
        number = value.get<double>();
    else if (value.is_boolean())
        number = value.get<bool>();
    else if (value.is_string())
        number = platform::parseNumber(value.get_ref<const std::string&>()).value_or(NAN);
    if (!(number >= -2147483648.0 && number <= 2147483647.0))
        throw LevelFileError(value.dump().substr(0, 40) + " is no whole number");
    return int(std::lrint(number));
}

inline const Json& memberOf(const Json& object, const char* key) {
    if (!object.is_object()) throw LevelFileError(object.dump().substr(0, 40) + " is no object");
    const auto found = object.find(key);
    if (found == object.end()) throw LevelFileError(std::string(key) + " is missing");
    return *found;
}

inline int readInt(const Json& object, const char* key) {
    const Json& value = memberOf(object, key);
    try {
        return intOf(value);
    } catch (const LevelFileError& error) {
        throw LevelFileError(platform::concat(key, ": ", error.what()));
    }
}

inline int readInt(const Json& object, const char* key, int missing) {
    return object.is_object() && !object.contains(key) ? missing : readInt(object, key);
}

// For numbers that decide how much work there is, or that are added up.
struct NumberRange {
    int least, most;
    int check(int64_t number, std::string_view key) const {
        if (number >= least && number <= most) return int(number);
        throw LevelFileError(platform::concat(key, ": ", number, " isn't between ", least, " and ", most));
    }
};
inline int readInt(const Json& object, const char* key, NumberRange range) {
    return range.check(readInt(object, key), key);
}
inline int readInt(const Json& object, const char* key, int missing, NumberRange range) {
    return range.check(readInt(object, key, missing), key);
}

// Calls `read` with each element of the list under the key; errors name the key and the element, counted
// from 1.
template <class Read>
void readEach(const Json& object, const char* key, Read read) {
    const Json& list = memberOf(object, key);
    if (!list.is_array()) throw LevelFileError(std::string(key) + " is no list");
    int number = 0;
    for (const Json& element : list) {
        ++number;
        try {
            read(element);
        } catch (const LevelFileError& error) {
            throw LevelFileError(platform::concat(key, " ", number, ": ", error.what()));
        }
    }
}

inline std::vector<int> readInts(const Json& object, const char* key) {
    std::vector<int> numbers;
    readEach(object, key, [&](const Json& element) { numbers.push_back(intOf(element)); });
    return numbers;
}

}  // namespace engine
