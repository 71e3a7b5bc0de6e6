#include "game/online/kw_server_game_data.h"

#include <algorithm>
#include <limits>

#include "game/online/app_version.h"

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

bool Kw_ServerGameData::CompareClientVersionToServerVersion() const {
    const auto wanted = [this](size_t part) { return part < serverVersion.size() ? serverVersion[part] : 0; };
    const AppVersion own = AppVersion::current();
    return std::pair(own.major, own.minor) >= std::pair(wanted(0), wanted(1));
}

float GetClientTimeZoneOffset() {
    const Clock& clock = Clock::shared();
    return float(clock.local().secondsSince(clock.utc()) / 3600) + 100;
}

}  // namespace game
