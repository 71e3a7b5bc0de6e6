#include "engine/board/ele_base.h"

namespace engine {

DESCRIBE(EleBase) {}

void EleBase::setItemConfig(const N_ItemConfig* value) {
    if (value)
        CloneItemConfig(*value);
    else
        _itemConfig = nullptr;
}

// It refills its own one, unless others share that, or it is of a class for another kind.
void EleBase::CloneItemConfig(const N_ItemConfig& config) {
    if (_itemConfig.use_count() != 1 || _itemConfig->itemType != config.itemType)
        _itemConfig = N_ItemConfig::make(config.itemType);
    _itemConfig->CopyData(config);
}

}  // namespace engine
