#include "platform/assets/asset.h"

#include <deque>
#include <unordered_map>

namespace platform {
namespace {

// A deque never moves its texts, so that the map can look at them.
struct Names {
    std::deque<std::string> texts{""};
    std::unordered_map<std::string_view, uint32_t> ids{{texts[0], 0}};
};

Names& names() {
    static Names names;
    return names;
}

}  // namespace

uint32_t internName(std::string_view name) {
    Names& all = names();
    if (auto known = all.ids.find(name); known != all.ids.end()) return known->second;
    const auto id = uint32_t(all.texts.size());
    all.ids.emplace(all.texts.emplace_back(name), id);
    return id;
}

const std::string& internedName(uint32_t id) { return names().texts.at(id); }

}  // namespace platform
