// When something was stored, as a text in the settings beside it. What lasts for a while counts in UTC, as
// players travel: a "Z" at the end says so. Older settings have the device's time.
#pragma once

#include <string_view>

#include "platform/base/clock.h"

namespace engine {

platform::DateTime storedMoment(std::string_view key);  // in UTC; the first day of year 1 for none
void storeMoment(std::string_view key);                 // the present one

}  // namespace engine
