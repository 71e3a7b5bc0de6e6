// Something to click: by the left mouse button or a finger.
//
//   <Image picture="button_go" mode="sliced"/>
//   <Button click="@/Shop:ShopWindow.Buy(3)"/>
#pragma once

#include "platform/scene/binding.h"
#include "platform/ui/control.h"

namespace platform {

class Button : public Control {
    COMPONENT(Button, Control)
  public:
    Bindings click;       // what the template says; comes first
    Listeners<> clicked;  // from code

    // As if the player had clicked it; nothing happens while it isn't interactable.
    void press();

    void onClick(const PointerEvent& event) override;
};

}  // namespace platform
