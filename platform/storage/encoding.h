// Base64 and gzip for records that travel or are stored as one text.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace platform {

std::string base64Encode(std::string_view bytes);
std::optional<std::string> base64Decode(std::string_view text);

std::string gzip(std::string_view bytes);
// None when the data is damaged or would unpack to more than `limit` bytes.
std::optional<std::string> gunzip(std::string_view bytes, size_t limit = 16 << 20);

}  // namespace platform
