#include "engine/core/stored_moment.h"

namespace engine {

Moment storedMoment(std::string_view key) {
    std::string text = Settings::shared().getText(key);
    const bool utc = text.ends_with('Z');
    if (utc) text.pop_back();
    Moment moment = Moment::parse(text);
    const Clock& clock = Clock::shared();
    if (!utc)
        for (DateTime& date : moment.dates) date = date.addSeconds(clock.utc().secondsSince(clock.local()));
    return moment;
}

void storeMoment(std::string_view key, const Moment& moment) {
    Settings::shared().setText(key, moment.text() + "Z");
}

DateTime noticedSince(Stored<std::string>& stored, DateTime now) {
    Moment moment = Moment::parse(stored.get());
    if (!moment.isKnown()) return {};
    moment.notice(now);
    if (const std::string text = moment.text(); text != stored.get()) stored = text;
    return moment.since(now);
}

}  // namespace engine
