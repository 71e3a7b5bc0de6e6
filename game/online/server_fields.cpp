/*
 * Each reader looks its member up through find, checks the JSON type through require, and writes
 * the caller's value only then. The narrower readers build on the wider ones: amounts go through
 * int, int goes through 64 bits, and dates and number lists start as text. A null passes for an
 * empty text or a missing list, but throws where a number is read.
 */
#include <algorithm>
#include <limits>
#include <stdexcept>

#include "game/online/server_fields.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace game::ServerFields {

using platform::concat;

namespace {

// The pointer leads into the answer itself, so it holds only as long as the answer lives
// unchanged.
const Json* find(std::string_view key, const Json& answer) {
    const auto member = answer.find(key);
    return member == answer.end() ? nullptr : &*member;
}

void require(bool type, std::string_view key) {
    if (!type) throw std::runtime_error(concat("the server's ", key, " is of another type"));
}

}  // namespace

bool readText(std::string_view key, const Json& answer, std::string& value) {
    const Json* member = find(key, answer);
    if (!member) return false;
    require(member->is_string() || member->is_null(), key);
    value = member->is_null() ? "" : member->get<std::string>();
    return true;
}

bool readLong(std::string_view key, const Json& answer, int64_t& value) {
    const Json* member = find(key, answer);
    if (!member) return false;
    require(member->is_number_integer(), key);
    value = member->get<int64_t>();
    return true;
}

bool readInt(std::string_view key, const Json& answer, int& value) {
    int64_t whole = 0;
    if (!readLong(key, answer, whole)) return false;
    // Clamped while still in 64 bits, since a plain cast would wrap: 3,000,000,000 becomes
    // 2,147,483,647.
    value = int(std::clamp<int64_t>(whole, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
    return true;
}

bool readAmount(std::string_view key, const Json& answer, int& value) {
    constexpr int most = 1'000'000;
    if (!readInt(key, answer, value)) return false;
    value = std::clamp(value, 0, most);
    return true;
}

bool readDateTime(std::string_view key, const Json& answer, platform::DateTime& value) {
    std::string text;
    if (!readText(key, answer, text)) return false;
    if (platform::DateTime::parse(text, value)) return true;
    platform::logWarning("Get s2c datetime error:", text);
    return false;
}

bool readIntArray(std::string_view key, const Json& answer, std::vector<int>& value) {
    std::string text;
    // An empty or null text is no list and gives false without a warning.
    if (!readText(key, answer, text) || text.empty()) return false;
    // Gathered apart from the caller's list, so "1.x.3" fails at its second part and leaves that
    // list whole.
    std::vector<int> numbers;
    for (const std::string_view part : platform::split(text, '.')) {
        const auto number = platform::parseInt(part);
        if (!number) {
            platform::logWarning("Get int array s2c error:", text);
            return false;
        }
        numbers.push_back(int(*number));
    }
    value = std::move(numbers);
    return true;
}

const Json* findList(std::string_view key, const Json& answer) {
    const Json* member = find(key, answer);
    if (!member || member->is_null()) return nullptr;
    require(member->is_array(), key);
    return member;
}

}  // namespace game::ServerFields
