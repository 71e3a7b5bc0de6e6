// Gifts for a code (keys/windows/giftCodeDlg). The game's server knows the codes and what they bring.
#pragma once

#include "engine/core/event_system.h"
#include "platform/ui/button.h"
#include "platform/ui/text_field.h"

namespace game {

using namespace platform;

class GiftCodeWindow : public Component {
    COMPONENT(GiftCodeWindow, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onDestroy() override { events.unregisterFor(*this); }
    void enterCode();

  private:
    static const engine::EventTable<GiftCodeWindow> events;

    void answered(int code, bool brings);

    Ref<TextField> inputField_;
    Ref<Button> okButton_;
};

}  // namespace game
