// The base of everything that stands on a board: its own copy of its item configuration, its cell, its saved
// state.
#pragma once

#include <memory>

#include "engine/board/item_config.h"
#include "platform/scene/component.h"

namespace engine {

class EleBase : public Component {
    COMPONENT(EleBase, Component)
  public:
    // None until it is set.
    const std::shared_ptr<N_ItemConfig>& itemConfig() const { return _itemConfig; }
    // Refills the element's own copy; none clears it.
    void setItemConfig(const N_ItemConfig* value);

    virtual void CloneItemConfig(const N_ItemConfig& config);
    virtual SavedState GetStateData() const { return {}; }
    virtual void SetStateData(const SavedState&) {}
    virtual KwVector2Int GetCurPos() const { return {0, 0}; }

  protected:
    std::shared_ptr<N_ItemConfig> _itemConfig;
};

}  // namespace engine
