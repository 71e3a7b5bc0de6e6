// Which class describes an item of a kind, and which record keeps its settings in each cell. The engine asks
// through KwMapDataDelegate.
#pragma once

#include <memory>

#include "engine/board/item_config.h"

namespace game::ItemConfigFactory {

std::shared_ptr<engine::N_ItemConfig> CreateItemConfig(engine::GameEnum::itemType kind);
// None for kinds without settings.
std::shared_ptr<engine::ItemConfBase> CreateItemConf(engine::GameEnum::itemType kind);

}  // namespace game::ItemConfigFactory
