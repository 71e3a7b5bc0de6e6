#include "game/player/held_good.h"

#include <algorithm>
#include <cmath>

#include "engine/core/goods_type.h"
#include "game/config/goods_pictures.h"
#include "game/config/tables.h"
#include "game/hooks.h"
#include "platform/storage/settings.h"

namespace game {

using engine::GameEnum::GoodsType;
using platform::Settings;

namespace {

// Heads and frames that every player has.
bool ownedByAll(GoodsType type) {
    return (type >= GoodsType::headIcon1 && type <= GoodsType::headFrame5) || type == GoodsType::headIcon6 ||
           type == GoodsType::headIcon7 || type == GoodsType::headIcon8 || type == GoodsType::headIcon9;
}

std::string keyOf(std::string_view prefix, GoodsType type) {
    return std::string(prefix).append(engine::enumName(type));
}

}  // namespace

HeldGood::HeldGood(engine::GameEnum::GoodsType type)
    : type(type),
      config(Tables::instance().goodsTable.picturesOf(type)),
      countKey_(keyOf("props_key_count_", type)),
      lastTimeKey_(keyOf("props_key_last_time_", type)),
      freeUse_(lastTimeKey_, keyOf("props_key_counted_", type), keyOf("props_key_time_", type)),
      atFirst_(ownedByAll(type)) {}

int HeldGood::count() const {
    constexpr int mostEver = 999'999;
    return std::clamp(Settings::shared().getInt(countKey_), atFirst_, mostEver);
}
void HeldGood::setCount(int count) {
    Settings::shared().setInt(countKey_, count);
    Hooks::progressChanged("props");
}

void HeldGood::setFreeSeconds(int seconds) {
    freeUse_.set(seconds);
    Hooks::progressChanged("props");
}

int HeldGood::freeSeconds() const { return int(std::ceil(freeUse_.seconds())); }

void HeldGood::reset() {
    Settings::shared().remove(countKey_);
    setFreeSeconds(0);
}

}  // namespace game
