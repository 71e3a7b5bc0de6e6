// Keeps an element at the screen's upper edge out of the camera hole or the rounded corners that some phones
// have there: one that hangs from the edge moves down, one that stretches to the lower edge gets lower.
#pragma once

#include "platform/scene/component.h"

namespace platform {

class BelowCutout : public Component {
    COMPONENT(BelowCutout, Component)
  public:
    void onEnable() override;
    // For code that has the element already; once for each.
    static void lower(const Object& element);

  private:
    bool lowered_ = false;
};

}  // namespace platform
