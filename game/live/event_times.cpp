#include "game/live/event_times.h"

#include <algorithm>

#include "engine/core/stored_value.h"
#include "game/player/player.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace game::EventTimes {

namespace {

engine::Stored<std::string> storedWeeks{stored[0]};

std::string startKey(Feature event) { return concat(stored[1], int(event)); }

void storeWeek(Feature event, const engine::Moment& first) {
    std::vector<Week> weeks = weeksOf(storedWeeks.get());
    std::erase_if(weeks, [event](const Week& week) { return week.event == event; });
    for (const DateTime date : first.dates) weeks.push_back({event, date});
    if (const std::string text = textOf(weeks); text != storedWeeks.get()) storedWeeks = text;
}

}  // namespace

std::vector<Week> weeksOf(std::string_view text) {
    std::vector<Week> weeks;
    for (std::string_view piece : split(text, '|')) {
        const std::vector<std::string_view> parts = split(piece, ',');
        if (parts.size() != 2) continue;
        const auto event = parseInt(parts[0]), ticks = parseInt(parts[1]);
        if (event && ticks && *ticks >= 0 && *ticks <= DateTime::of(9999, 12, 31).ticks)
            weeks.push_back({Feature(*event), {*ticks}});
    }
    return weeks;
}

std::string textOf(const std::vector<Week>& weeks) {
    std::string text;
    for (const Week& week : weeks) text += concat(int(week.event), ",", week.first.ticks, "|");
    return text;
}

EventPeriod::Times read(Feature event) {
    EventPeriod::Times times;
    if (const DateTime first = Player::instance().registerDate(); first != DateTime{})
        times.registered = first;
    times.began = engine::Moment::parse(Settings::shared().getText(startKey(event)));
    for (const Week& week : weeksOf(storedWeeks.get()))
        if (week.event == event) times.week.dates.push_back(week.first);
    return times;
}

void store(Feature event, const EventPeriod::Times& times) {
    if (times.began.isKnown()) Settings::shared().setText(startKey(event), times.began.text());
    storeWeek(event, times.week);
}

void forget(Feature event) {
    Settings::shared().remove(startKey(event));
    storeWeek(event, {});
}

}  // namespace game::EventTimes
