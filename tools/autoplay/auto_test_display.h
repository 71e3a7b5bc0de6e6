// What shows over a level that plays itself in a window: how long it has been played, and for single steps
// the buttons for the next move and the end.
#pragma once

#include "platform/drawing/text.h"

namespace tools {

class AutoTestDisplay : public Component {
    COMPONENT(AutoTestDisplay, Component)
  public:
    Ref<Text> time;
    Ref<Object> buttons;

    void onStart() override;
    void onUpdate() override;
    void makeMove();
    void goBack();

  private:
    int shownSeconds_ = -1;
};

}  // namespace tools
