// Beside an GoodsIcon: when it shows a pack, a tap on it tells what is in it, until the next tap
// anywhere.
#pragma once

#include "platform/ui/pointer.h"

namespace game {

class PackTip : public PointerTarget {
    COMPONENT(PackTip, PointerTarget)
  public:
    bool onPress(const PointerEvent& event) override;
    void onClick(const PointerEvent& event) override;
    void onUpdate() override;
    void onDestroy() override { hide(); }

  private:
    void hide();

    Ref<Object> bubble_;
};

}  // namespace game
