// A chest in the window of the gem vault (UI/Events/gemVaultChest): it waits behind its gate, can be opened,
// or was.
#pragma once

#include "platform/drawing/image.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace platform;

class GemVaultChestCtrl : public Component {
    COMPONENT(GemVaultChestCtrl, Component)
  public:
    void Init(int index);  // also when something has changed
    void OnClick();        // takes the goods, or tells what they are

  private:
    int _index = 0;
    Ref<Image> chest_;
    Ref<Object> canOpen_, canOpenLight_, opened_;
    Ref<ClipPlayer> clips_;
};

}  // namespace game
