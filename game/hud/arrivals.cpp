#include "game/hud/arrivals.h"

#include <algorithm>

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

}  // namespace game
