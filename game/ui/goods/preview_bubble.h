// Goods in a bubble: what a grade or a gift box of the merge game is worth, or what the player has just got
// (content/templates/UI/Merge/PreviewBubble.xml, DoubleClickTip.xml).
#pragma once

#include "engine/core/goods_item.h"
#include "platform/motion/tween.h"
#include "platform/scene/object.h"

namespace game {

class PreviewBubble : public Component {
    COMPONENT(PreviewBubble, Component)
  public:
    // Above that place, as far as the screen has room; none of the goods may be missing.
    void show(const std::vector<engine::GoodsItem>& goods, Vec3 place);
    void showShortly(const std::vector<engine::GoodsItem>& goods, Vec3 place);  // it goes by itself
    void hide() { object().setActive(false); }
    // Puts the point of any such bubble there, and its body where the screen has room for it.
    static void standOn(Vec3 place, Object& bubble, Object& body, Object* point);

  private:
    TweenHandle hiding_;
    Ref<Object> items_;  // laid out in a row
    Ref<Object> body_, point_;
    float edge_ = 0;   // around them
    float least_ = 0;  // width, for what else is in it
};

}  // namespace game
