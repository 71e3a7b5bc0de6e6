/*
 * Stores the server's time with the real time of its arrival, and adds what has passed since to
 * get the present. Live events count their remaining seconds from that. The program's version is
 * compared with the server's here too.
 */
#include "game/online/server_game_data.h"

#include <algorithm>
#include <limits>

#include "game/online/app_version.h"
#include "platform/base/to_int.h"

namespace game {

using platform::Clock;
using platform::DateTime;

int ServerPeriod::secondsLeft() const {
    const DateTime now = ServerGameData::instance().serverTime();
    if (!isOpen || now < startDateTime) return 0;
    return std::max(platform::toInt(endDateTime.secondsSince(now)), 0);
}

DateTime ServerGameData::serverTime() const {
    return time_.addSeconds(Clock::shared().realTime() - receivedAt_);
}

void ServerGameData::setServerTime(DateTime time) {
    time_ = time;
    receivedAt_ = Clock::shared().realTime();
    got_ = true;
}

bool ServerGameData::isClientNewEnough() const {
    const auto wanted = [this](size_t part) { return part < serverVersion.size() ? serverVersion[part] : 0; };
    const AppVersion own = AppVersion::current();
    // The major number decides first, so 2.0 passes where 1.9 is wanted.
    return std::pair(own.major, own.minor) >= std::pair(wanted(0), wanted(1));
}

float timeZoneOffset() {
    const Clock& clock = Clock::shared();
    // UTC+2 gives 102 and UTC-5 gives 95.
    return float(clock.local().secondsSince(clock.utc()) / 3600) + 100;
}

}  // namespace game
