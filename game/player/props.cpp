#include "game/player/props.h"

#include <algorithm>
#include <cmath>

#include "engine/core/props_type.h"
#include "game/config/config_manager.h"
#include "game/hooks.h"
#include "platform/storage/settings.h"

namespace game {

using engine::GameEnum::propsType;
using platform::Settings;

namespace {

// Heads and frames that every player has.
bool ownedByAll(propsType type) {
    return (type >= propsType::headIcon1 && type <= propsType::headFrame5) || type == propsType::headIcon6 ||
           type == propsType::headIcon7 || type == propsType::headIcon8 || type == propsType::headIcon9;
}

std::string keyOf(std::string_view prefix, propsType type) {
    return std::string(prefix).append(engine::enumName(type));
}

}  // namespace

Props::Props(engine::GameEnum::propsType type)
    : propsType(type),
      config(ConfigManager::Instance().propsConfigMan.GetConfig(type)),
      countKey_(keyOf("props_key_count_", type)),
      lastTimeKey_(keyOf("props_key_last_time_", type)),
      freeUse_(lastTimeKey_, keyOf("props_key_time_", type)),
      atFirst_(ownedByAll(type)) {}

int Props::count() const {
    constexpr int mostEver = 999'999;
    return std::clamp(Settings::shared().getInt(countKey_), atFirst_, mostEver);
}
void Props::setCount(int count) {
    Settings::shared().setInt(countKey_, count);
    Hooks::progressChanged("props");
}

void Props::setLastTime(int seconds) {
    freeUse_.set(seconds);
    Hooks::progressChanged("props");
}

int Props::lastTimeSec() const { return int(std::ceil(freeUse_.seconds())); }

void Props::reset() {
    Settings::shared().remove(countKey_);
    setLastTime(0);
}

}  // namespace game
