// One reward on the line of the cat fishing, in a bubble (UI/Events/catFishingItem).
#pragma once

#include "game/ui/goods/item_icon_control.h"

namespace game {

class CatFishingPopItemControl : public Component {
    COMPONENT(CatFishingPopItemControl, Component)
  public:
    void ApplyItemData(int index, const engine::GameItemConf& good);  // from 1
    void setGot(bool got);

  private:
    Ref<Object> rewardRoot_, isGot_;
    Ref<Image> bubble_, fish_;
    Ref<ItemIconControl> itemIcon_;
    Ref<Text> indexText_;
};

}  // namespace game
