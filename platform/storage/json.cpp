#include "platform/storage/json.h"

#include <vector>

#include "platform/base/log.h"
#include "platform/base/text.h"

namespace platform {

namespace {

// Copying and writing go as deep on the stack as the text is nested, and an object looks at all its members
// for each new one.
constexpr size_t deepest = 64;
constexpr int mostMembers = 10'000;

void checkShape(std::string_view text) {
    std::vector<int> members;  // of the objects and lists around the place
    bool quoted = false;
    for (size_t i = 0; i < text.size(); ++i) {
        const char sign = text[i];
        if (quoted && sign == '\\') {
            ++i;
        } else if (sign == '"') {
            quoted = !quoted;
        } else if (quoted) {
            continue;
        } else if (sign == '{' || sign == '[') {
            members.push_back(0);
            if (members.size() > deepest)
                throw JsonError(concat("it is nested more than ", deepest, " deep"));
        } else if ((sign == '}' || sign == ']') && !members.empty()) {
            members.pop_back();
        } else if (sign == ':' && !members.empty() && ++members.back() > mostMembers) {
            throw JsonError(concat("an object has more than ", mostMembers, " members"));
        }
    }
}

}  // namespace

std::string_view reasonOf(const nlohmann::detail::exception& error) {
    const std::string_view text = error.what();
    const size_t prefix = text.find("] ");
    constexpr size_t longest = 200;  // it may repeat a long text that it stumbled over
    return text.substr(prefix == text.npos ? 0 : prefix + 2, longest);
}

Json readJson(std::string_view text) {
    checkShape(text);
    try {
        return Json::parse(text);
    } catch (const Json::exception& error) {  // also of numbers too large for any type
        throw JsonError(std::string(reasonOf(error)));
    }
}

std::optional<Json> parseJson(std::string_view text, std::string_view origin) {
    try {
        return readJson(text);
    } catch (const JsonError& error) {
        logError(origin, ": ", error.what());
        return {};
    }
}

}  // namespace platform
