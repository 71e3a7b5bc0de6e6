// Reads members of the answers that the game's server gives. Each reader tells whether the member is there,
// and leaves the value alone when it isn't. A member of a type that the server never sends throws, which ends
// the handling of that answer.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/clock.h"
#include "platform/storage/json_forward.h"

namespace game::ServerFields {

using platform::Json;

bool readText(std::string_view key, const Json& answer, std::string& value);
bool readLong(std::string_view key, const Json& answer, int64_t& value);
bool readInt(std::string_view key, const Json& answer, int& value);     // the nearest int
bool readAmount(std::string_view key, const Json& answer, int& value);  // of goods: 0 to 1,000,000
// Both are texts, "2024/05/01 12:00:00" and "1.2.30"; false when they can't be read.
bool readDateTime(std::string_view key, const Json& answer, platform::DateTime& value);
bool readIntArray(std::string_view key, const Json& answer, std::vector<int>& value);
// None when it is missing.
const Json* findList(std::string_view key, const Json& answer);

}  // namespace game::ServerFields
