// What scripts can read of the levels that testers have played by hand.
#include <algorithm>

#include "game/player/played_levels.h"
#include "platform/driver/driver.h"
#include "platform/storage/files.h"

namespace game::PlayedLevels {

static const DriverValue played("playedlevels", "", [](const ScriptWords&) {
    std::string text = Files::shared().readUserFile(report).value_or("");
    std::ranges::replace(text, '\t', ' ');
    return text;
});

}  // namespace game::PlayedLevels
