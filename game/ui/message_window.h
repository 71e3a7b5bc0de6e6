// The message box: a title, a text, one button or two.
//
//   MessageWindow::open("IDS_MSGBOX_TITLE", "IDS_MSGBOX_ERR1");
//   MessageWindow::open(title, question, buttonText, whenYes, whenNo);
#pragma once

#include <functional>

#include "platform/drawing/text.h"

namespace game {

class MessageWindow : public Component {
    COMPONENT(MessageWindow, Component)
  public:
    using WhenAnswered = std::function<void()>;

    // Nothing while a box is open.
    static void open(std::string_view title, std::string_view text, std::string_view okText = {},
                     WhenAnswered whenYes = {}, WhenAnswered whenNo = {});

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
