// The base of dialogs that tell whoever opened them when they were answered. The Back key closes them without
// a word.
//
//   Windows::open(result)->get<LoginResultWindow>()->init([this] { refresh(); });
#pragma once

#include <functional>

#include "platform/scene/object.h"

namespace game {

class QuestionWindow : public Component {
    COMPONENT(QuestionWindow, Component)
  public:
    using CloseCallback = std::function<void()>;

    void init(CloseCallback callback) { closeCallback = std::move(callback); }
    void close();

  protected:
    CloseCallback closeCallback;
};

}  // namespace game
