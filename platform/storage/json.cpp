#include "platform/storage/json.h"

#include "platform/base/log.h"

namespace platform {

std::string_view reasonOf(const nlohmann::detail::exception& error) {
    const std::string_view text = error.what();
    const size_t prefix = text.find("] ");
    return prefix == text.npos ? text : text.substr(prefix + 2);
}

std::optional<Json> parseJson(std::string_view text, std::string_view origin) {
    try {
        return Json::parse(text);
    } catch (const Json::exception& error) {  // also of numbers too large for any type
        logError(origin, ": ", reasonOf(error));
        return {};
    }
}

}  // namespace platform
