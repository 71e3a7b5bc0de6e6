// The bubble that says what a booster does, over its button. It goes by itself.
//
//   <use template="parts/tip" name="Tip" active="false"/>
//   tip->show("IDS_COMMON_SHOPPROP_WIN_2_3", button->object());
#pragma once

#include "platform/drawing/text.h"

namespace game {

class BoosterTip : public Component {
    COMPONENT(BoosterTip, Component)
  public:
    void show(std::string_view text, const Object& over);

  private:
    Ref<Text> text_;
    Ref<Object> body_;  // moves aside where the screen ends; the point stays over the button
};

}  // namespace game
