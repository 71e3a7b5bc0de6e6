#include "game/ui/time_text.h"

#include "game/config/localization.h"
#include "platform/base/log.h"
#include "platform/base/to_int.h"

namespace game {

using platform::concat;

namespace {

constexpr int day = 86400, hour = 3600;

std::string daysText(int days) {
    return Localization::translate(Localization::with("IDS_COMMON_COLLECTACTIVITY_1", days));
}
std::string hoursText(int hours) {
    return Localization::translate(Localization::with("IDS_COMMON_COLLECTACTIVITY_4", hours));
}

}  // namespace

std::string timeText(double seconds) {
    const int all = platform::toInt(seconds), hours = all / hour, minutes = all / 60 % 60;
    return hours > 0 ? platform::format("{0:00}:{1:00}:{2:00}", hours, minutes, all % 60)
                     : platform::format("{0:00}:{1:00}", minutes, all % 60);
}

std::string shortTimeText(int seconds) {
    const int days = seconds / day, hours = seconds / hour % 24, minutes = seconds / 60 % 60;
    if (days > 0) return hours > 0 ? daysText(days) + hoursText(hours) : daysText(days);
    if (hours > 0) return Localization::translate(Localization::with("IDS_UI_HOURS_MINUTES", hours, minutes));
    return timeText(seconds);
}

std::string timeAsText(int time) {
    const int days = time / day, hours = time / hour % 24;
    if (time <= 0) return Localization::translate("IDS_GEM_VAULT_22");
    if (days == 0) return timeText(time);
    return hours == 0 ? daysText(days) : concat(daysText(days), " ", hoursText(hours));
}

std::string minutesText(int minutes, int withoutHours) {
    const int hours = minutes > withoutHours ? minutes / 60 : 0;
    minutes -= hours * 60;
    std::string text = hours ? hoursText(hours) : "";
    if (minutes) text += Localization::translate(Localization::with("IDS_UI_MINUTES", minutes));
    return text;
}

}  // namespace game
