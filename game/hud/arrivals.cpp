#include "game/hud/arrivals.h"

#include <algorithm>
#include <iterator>

namespace game {

float Arrivals::flightTime(double now, float usual) {
    std::erase_if(onTheirWay_, [now](double arrival) { return arrival < now; });
    constexpr size_t many = 10;  // these hurry, so that nobody waits for the last ones
    const double gap = onTheirWay_.size() < many ? 0.06 : 0.03;
    double arrival = now + usual;
    auto next = onTheirWay_.begin();
    for (; next != onTheirWay_.end() && *next < arrival + gap; ++next)
        if (*next > arrival - gap) arrival = *next + gap;
    onTheirWay_.insert(next, arrival);
    return float(arrival - now);
}

std::string_view Arrivals::sound(double now) {
    static constexpr std::string_view notes[] = {"collectTarget",  "collectTarget1", "collectTarget2",
                                                 "collectTarget3", "collectTarget4", "collectTarget5"};
    constexpr double together = 0.08, oneRun = 0.4;
    const double since = heard_ < 0 ? oneRun : now - heard_;
    if (since < together) return {};
    note_ = since < oneRun ? std::min(note_ + 1, std::size(notes) - 1) : 0;
    heard_ = now;
    return notes[note_];
}

}  // namespace game
