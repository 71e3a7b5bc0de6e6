// JSON as the whole program reads and writes it.
#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string_view>

#include "platform/storage/json_forward.h"

namespace platform {

struct JsonError : std::runtime_error {
    using runtime_error::runtime_error;
};

// Throws a JsonError with the line and the reason when the text is no JSON, or has a shape that nobody writes
// and that would exhaust the program.
Json readJson(std::string_view text);
// The same, but none, with one log line that names `origin`.
std::optional<Json> parseJson(std::string_view text, std::string_view origin);

// "parse error at line 3, column 5: ...", without the number that the library puts in front.
std::string_view reasonOf(const nlohmann::detail::exception& error);

}  // namespace platform
