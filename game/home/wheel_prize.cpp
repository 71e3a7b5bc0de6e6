#include "game/home/wheel_prize.h"

#include "game/hooks.h"
#include "platform/base/text.h"
#include "platform/storage/settings.h"

namespace game {

static std::string keyOf(int level) { return platform::concat(WheelPrize::stored, level); }

bool WheelPrize::isTaken(int level) { return platform::Settings::shared().getInt(keyOf(level)) != 0; }

void WheelPrize::setTaken(int level, bool taken) {
    if (taken == isTaken(level)) return;
    platform::Settings::shared().setInt(keyOf(level), taken);
    Hooks::progressChanged("otherInfo");
}

}  // namespace game
