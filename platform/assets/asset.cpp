#include "platform/assets/asset.h"

#include <deque>
#include <unordered_map>

namespace platform {

namespace {

struct Names {
    std::deque<std::string> texts{std::string()};  // a deque keeps its elements in place
    std::unordered_map<std::string_view, uint32_t> ids{{std::string_view(), 0}};
};

Names& names() {
    static Names names;
    return names;
}

}  // namespace

uint32_t internName(std::string_view name) {
    Names& all = names();
    if (const auto found = all.ids.find(name); found != all.ids.end()) return found->second;
    const uint32_t id = uint32_t(all.texts.size());
    all.ids.emplace(all.texts.emplace_back(name), id);
    return id;
}

uint32_t findInternedName(std::string_view name) {
    const auto found = names().ids.find(name);
    return found == names().ids.end() ? 0 : found->second;
}

const std::string& internedName(uint32_t id) { return names().texts[id]; }

}  // namespace platform
