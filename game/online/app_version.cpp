#include "game/online/app_version.h"

#include "platform/base/text.h"
#include "platform/services/device.h"

namespace game {

AppVersion AppVersion::parse(std::string_view text) {
    const auto parts = platform::split(text, '.');
    if (parts.size() != 3) return {};
    const auto major = platform::parseInt(parts[0]), minor = platform::parseInt(parts[1]),
               patch = platform::parseInt(parts[2]);
    if (!major || !minor || !patch) return {};
    return {int(*major), int(*minor), int(*patch)};
}

AppVersion AppVersion::current() { return parse(platform::Device::shared().appVersion()); }

std::string AppVersion::text() const { return platform::format("{0}.{1}.{2}", major, minor, patch); }

}  // namespace game
