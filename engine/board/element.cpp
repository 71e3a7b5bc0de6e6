#include "engine/board/element.h"

namespace engine {

DESCRIBE(Element) {}

void Element::copyItemConfig(const ItemConfig* value) {
    if (value)
        fillItemConfig(*value);
    else
        itemConfig_ = nullptr;
}

// It refills its own one, unless others share that, or it is of a class for another kind.
void Element::fillItemConfig(const ItemConfig& config) {
    if (itemConfig_.use_count() != 1 || itemConfig_->itemType != config.itemType)
        itemConfig_ = ItemConfig::make(config.itemType);
    itemConfig_->copyFrom(config);
}

}  // namespace engine
