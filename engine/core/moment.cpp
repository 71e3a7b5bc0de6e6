#include "engine/core/moment.h"

#include <algorithm>

#include "platform/base/text.h"

namespace engine {

using platform::DateTime;

namespace {

auto firstPassed(const std::vector<DateTime>& dates, DateTime now) {
    return std::ranges::find_if(dates, [now](DateTime date) { return date <= now; });
}

}  // namespace

DateTime Moment::since(DateTime now) const {
    const auto passed = firstPassed(dates, now);
    return passed == dates.end() ? now : *passed;
}

void Moment::notice(DateTime now) {
    if (!isKnown()) return;
    const auto passed = firstPassed(dates, now);
    if (passed == dates.end())
        dates.push_back(now);
    else
        dates.erase(passed + 1, dates.end());
}

std::string Moment::text() const {
    std::string text;
    for (const DateTime date : dates) text += platform::concat(text.empty() ? "" : "|", date.text());
    return text;
}

Moment Moment::parse(std::string_view text) {
    Moment moment;
    for (std::string_view word : platform::split(text, '|'))
        if (DateTime date; DateTime::parse(word, date)) moment.dates.push_back(date);
    return moment;
}

}  // namespace engine
