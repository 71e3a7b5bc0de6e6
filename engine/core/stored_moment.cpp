#include "engine/core/stored_moment.h"

#include "platform/storage/settings.h"

namespace engine {

using namespace platform;

DateTime storedMoment(std::string_view key) {
    std::string text = Settings::shared().getText(key);
    const bool utc = text.ends_with('Z');
    if (utc) text.pop_back();
    DateTime date;
    if (!DateTime::parse(text, date) || utc) return date;
    const Clock& clock = Clock::shared();
    return date.addSeconds(clock.utc().secondsSince(clock.local()));
}

void storeMoment(std::string_view key) {
    Settings::shared().setText(key, Clock::shared().utc().text() + "Z");
}

}  // namespace engine
