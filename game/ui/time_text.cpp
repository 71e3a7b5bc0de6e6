#include "game/ui/time_text.h"

#include "game/ui/localization.h"
#include "platform/base/log.h"

namespace game {

using platform::concat;

namespace {

constexpr int day = 86400, hour = 3600;

}  // namespace

std::string timeText(double seconds) {
    const int all = int(seconds), hours = all / hour, minutes = all / 60 % 60;
    return hours > 0 ? platform::format("{0:00}:{1:00}:{2:00}", hours, minutes, all % 60)
                     : platform::format("{0:00}:{1:00}", minutes, all % 60);
}

std::string ConvertSecondsToFormat(int seconds) {
    const int days = seconds / day, hours = seconds / hour % 24, minutes = seconds / 60 % 60;
    if (days > 0) return hours > 0 ? concat(days, "d", hours, "h") : concat(days, "d");
    if (hours > 0) return platform::format("{0}h{1:00}m", hours, minutes);
    return timeText(seconds);
}

std::string ChangeTimeToString(int time) {
    using Localization::Get, Localization::With;
    const int days = time / day, hours = time / hour % 24;
    if (time <= 0) return Get("IDS_GEM_VAULT_22");
    if (days == 0) return timeText(time);
    const std::string text = Get(With("IDS_COMMON_COLLECTACTIVITY_1", days));
    return hours == 0 ? text : concat(text, " ", Get(With("IDS_COMMON_COLLECTACTIVITY_4", hours)));
}

}  // namespace game
