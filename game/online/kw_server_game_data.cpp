#include "game/online/kw_server_game_data.h"

#include <algorithm>
#include <limits>

namespace game {

using platform::Clock;
using platform::DateTime;

int ServerActivityData::secondsLeft() const {
    const DateTime now = Kw_ServerGameData::Instance().serverTime();
    if (!isOpen || now < startDateTime) return 0;
    return int(std::clamp<double>(endDateTime.secondsSince(now), 0, std::numeric_limits<int>::max()));
}

DateTime Kw_ServerGameData::serverTime() const {
    return time_.addSeconds(Clock::shared().realTime() - receivedAt_);
}

void Kw_ServerGameData::setServerTime(DateTime time) {
    time_ = time;
    receivedAt_ = Clock::shared().realTime();
    got_ = true;
}

float GetClientTimeZoneOffset() {
    const Clock& clock = Clock::shared();
    return float(clock.local().secondsSince(clock.utc()) / 3600) + 100;
}

}  // namespace game
