// A switch with two states, alone or as one of a group of which only one is on.
#pragma once

#include "platform/scene/binding.h"
#include "platform/ui/control.h"

namespace platform {

class Toggle;

// On any object; its toggles name it.
class ToggleGroup : public Component {
    COMPONENT(ToggleGroup, Component)
  public:
    bool allowNone = false;  // a click on the one that is on switches it off
    Toggle* chosen() const;  // the one that is on, or none

  private:
    friend class Toggle;
    std::vector<Ref<Toggle>> toggles_;
};

class Toggle : public Control {
    COMPONENT(Toggle, Control)
  public:
    bool on() const { return on_; }
    // Tells the listeners only when that is a change. Switching on the one of a group switches off the
    // others.
    void setOn(bool on);

    Bindings change;          // what the template says; gets the new state
    Listeners<bool> changed;  // from code
    Ref<ToggleGroup> group;
    // How it looks: an object that shows only while it is on, or pictures for the image beside it.
    Ref<Object> mark;
    Picture onPicture;
    Picture notPicture;

    void onEnable() override;
    void onDisable() override;
    void onClick(const PointerEvent& event) override;

  private:
    void show();
    bool on_ = false;
};

}  // namespace platform
