// What makes an object a window; templates have it on their root, together with the ClipPlayer that shows the
// clips "Open" and "Close" (content/templates/parts/window.xml has both). It darkens what lies behind the
// window and keeps touches from it. PopupCreate opens windows.
//
//   <Button click="@/:Popup.Close"/>
#pragma once

#include <functional>

#include "platform/scene/object.h"

namespace platform {
class ClipPlayer;
}

namespace game {

using namespace platform;

class Popup : public Component {
    COMPONENT(Popup, Component)
  public:
    Color backgroundColor{0.03f, 0.06f, 0.2f, 0.7f};  // over what lies behind
    float CloseTime = 0.2f;                           // seconds from the request to the window's end
    bool canBeCloseByEsc = true;                      // by the Back key

    // Once, when the window begins to close; `esc` is true when the Back key did it.
    std::function<void(bool esc)> closeCallBack;
    // What the Back key does instead of closing it.
    std::function<void()> replaceClose;

    // For windows that stand in a scene; others are opened by PopupCreate.
    void Open(bool NotAddBg = false);
    // Its buttons are dead from now on, and it is gone after CloseTime.
    void Close() { Close(false); }
    void Close(bool esc);
    bool closing() const { return closing_; }

    void onEnable() override;
    void onDisable() override;

  private:
    void fit();
    void AddBackground();

    Ref<Object> m_background;
    bool closing_ = false;
};

}  // namespace game
