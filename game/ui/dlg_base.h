// The base of dialogs that tell whoever opened them when they were answered. The Back key closes them without
// a word.
//
//   PopupCreate::OpenPopup(logout)->get<LogoutDlg>()->Init([this] { refresh(); });
#pragma once

#include <functional>

#include "platform/scene/object.h"

namespace game {

using namespace platform;

class DlgBase : public Component {
    COMPONENT(DlgBase, Component)
  public:
    using CloseCallback = std::function<void()>;

    void Init(CloseCallback callback) { closeCallback = std::move(callback); }
    void Close();

  protected:
    CloseCallback closeCallback;
};

}  // namespace game
