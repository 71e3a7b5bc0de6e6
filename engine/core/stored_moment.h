// Moments in the settings, as a text. What lasts for a while counts in UTC, as players travel: a "Z" at the
// end says so. Older settings have the device's time.
#pragma once

#include <string_view>

#include "engine/core/moment.h"
#include "engine/core/stored_value.h"

namespace engine {

Moment storedMoment(std::string_view key);  // in UTC
void storeMoment(std::string_view key, const Moment& moment);

// One that stays in the device's time: from when on time counts now, noticed. The first day of year 1 for
// none.
platform::DateTime noticedSince(Stored<std::string>& moment, platform::DateTime now);

}  // namespace engine
