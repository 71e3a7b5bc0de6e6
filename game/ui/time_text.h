// How long something still lasts, as players read it.
#pragma once

#include <string>

namespace game {

std::string timeText(double seconds);  // "04:59", "01:04:59" from an hour on
// The second that timeText shows, to notice when the text changes; -1 once nothing is left.
inline int secondOf(double seconds) { return seconds > 0 ? int(seconds) : -1; }

// In the player's language:
std::string shortTimeText(int seconds);  // where there is little room: "1d1h", "3h05m" or "09:59"
std::string timeAsText(int time);        // "2d 4h", below a day as timeText, a word when it is over
// What a good is worth: "1h30min". Up to so many minutes there are no hours in it.
std::string minutesText(int minutes, int withoutHours = 60);

}  // namespace game
