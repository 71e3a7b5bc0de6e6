// The message box: a title, a text, one button or two. Whoever has something to say sends an event:
//
//   send("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", "IDS_MSGBOX_ERR1");
//   send("EVENT_MSG_BOX_SHOW", title, question, buttonText, whenYes, whenNo);
#pragma once

#include <functional>

#include "engine/core/event_system.h"
#include "platform/drawing/text.h"

namespace game {

using namespace platform;

class MessageWindow : public Component {
    COMPONENT(MessageWindow, Component)
  public:
    using WhenAnswered = std::function<void()>;

    // Of the event above; nothing while a box is open.
    static void open(const engine::Payload& message);

    // With something to do when the player says no there is a second button, and the Back key counts as it.
    void set(std::string_view title, std::string_view msg, std::string_view okText = {},
             WhenAnswered whenYes = {}, WhenAnswered whenNo = {});

    void confirm() { answer(whenYes_); }
    void cancel() { answer(whenNo_); }

  private:
    void answer(const WhenAnswered& call);

    WhenAnswered whenYes_, whenNo_;
    Ref<Text> titleText_, messageText_, okButtonText_;
    Ref<Object> cancelButton_, closeButton_;
};

}  // namespace game
