// Shows one good as windows of rewards, shops and levels do: its picture, and how many or for how long. The
// template game/ui/frame/ItemIconInGift has one.
#pragma once

#include <string>

#include "engine/core/game_item.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"

namespace game {

using namespace platform;

std::string amountText(const engine::GameItemConf& good);  // "x3", "30min", "x1h30min"; coins "250"

class ItemIconControl : public Component {
    COMPONENT(ItemIconControl, Component)
  public:
    engine::GameItemConf itemInfo;
    Ref<Object> tailEffect;  // shown while it flies

    void SetInfo(const engine::GameItemConf& good, bool showNum = true);
    void hideAmount();

  private:
    Ref<Image> image_;
    Ref<Text> countText_;
};

}  // namespace game
