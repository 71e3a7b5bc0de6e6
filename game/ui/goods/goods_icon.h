// One good with its count or its time, as reward windows and shops show it
// (content/templates/game/ui/frame/ItemIconInGift.xml).
#pragma once

#include "engine/core/goods_item.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"

namespace game {

// "x3", "x1h30min", "250" for coins.
std::string itemCountText(const engine::GoodsItem& item, int minutesWithoutHours = 60);

class GoodsIcon : public Component {
    COMPONENT(GoodsIcon, Component)
  public:
    // With `countsUp` coins are counted up, `countDelay` seconds later.
    void show(const engine::GoodsItem& item, bool withGround = false, bool withCount = true,
              float countDelay = 0, bool countsUp = false);
    const engine::GoodsItem& good() const { return good_; }

    int minutesWithoutHours = 59;  // up to here a time has no hours in it; 60 in reward windows
    Ref<Object> tailEffect;        // behind an icon that flies; switched on by whoever sends it

  private:
    Sequence countUp(int number, float delay);

    engine::GoodsItem good_;
    Ref<Image> image_;
    Ref<Text> countText_;
    Ref<Object> backgroundImage_;
    Ref<Object> unlimitedMark_;  // on boosters that cost nothing for a while; some have none
};

}  // namespace game
