// A scroll view that one finger moves. A second one holds it still, and whichever stays goes on from where it
// is.
#pragma once

#include "platform/ui/scroll_view.h"

namespace game {

class OneFingerScroll : public ScrollView {
    COMPONENT(OneFingerScroll, ScrollView)
  public:
    bool onDragBegin(const PointerEvent& event) override;
    void onDrag(const PointerEvent& event) override;

  private:
    int fingers_ = 0;  // fingers at the last step of the drag
};

}  // namespace game
