// The message box: a title, a text, one button or two. Whoever has something to say sends an event:
//
//   PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", "IDS_MSGBOX_ERR1");
//   PushEvent("EVENT_MSG_BOX_SHOW", title, question, buttonText, whenYes, whenNo);
#pragma once

#include <functional>

#include "engine/core/event_system.h"
#include "platform/drawing/text.h"

namespace game {

using namespace platform;

class ErrorShowControl : public Component {
    COMPONENT(ErrorShowControl, Component)
  public:
    using BtnOnClickDelegate = std::function<void()>;

    // Of the event above; nothing while a box is open.
    static void Open(const engine::Payload& message);

    // With something to do when the player says no there is a second button, and the Back key counts as it.
    void Set(std::string_view title, std::string_view msg, std::string_view okStr = {},
             BtnOnClickDelegate okOnClick = {}, BtnOnClickDelegate cancelOnClick = {});

    void OnOKBtnClick() { answer(okBtnOnClickHander_); }
    void OnCancelBtnClick() { answer(cancelBtnOnClickHander_); }

  private:
    void answer(const BtnOnClickDelegate& call);

    BtnOnClickDelegate okBtnOnClickHander_, cancelBtnOnClickHander_;
    Ref<Text> titleText_, msgText_, okBtnText_;
    Ref<Object> cancelButton_, closeButton_;
};

}  // namespace game
