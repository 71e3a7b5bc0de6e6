// The base of buttons and toggles: something to press that shows it. While held it shrinks a little and
// springs back, so that every touch is answered at once; code that scales the object itself wins.
#pragma once

#include "platform/assets/asset.h"
#include "platform/motion/easing.h"
#include "platform/scene/listeners.h"
#include "platform/ui/pointer.h"

namespace platform {

class Control : public PointerTarget {
    COMPONENT(Control, PointerTarget)
  public:
    // One that can't be pressed still keeps presses from what lies behind it.
    bool interactable() const { return interactable_; }
    void setInteractable(bool interactable);

    float squeeze = 0.93f;  // its size while held; 1 for none
    Sound sound;            // of a click; played by whoever fills `used`
    Picture offPicture;     // shown by the image beside it while it isn't interactable; all on it is grey then
    // It is held down (true) or let go, whether that becomes a click or not: for sounds and looks of one's
    // own.
    Listeners<bool> held;
    // Told of every click of the player on any button or toggle, before their listeners: for the sound and
    // whatever else answers all of them alike.
    static inline void (*used)(const Control&) = nullptr;

    void onEnable() override;
    void onDisable() override;
    bool onPress(const PointerEvent& event) override;
    void onRelease(const PointerEvent& event) override;

  protected:
    void tellUsed() const {
        if (used) used(*this);
    }

  private:
    Sequence squeezeTo(float factor, Ease ease, float time);
    bool setFactor(float factor);  // false when somebody else scales the object
    void showWhetherOff();

    bool interactable_ = true;
    bool held_ = false;
    SequenceHandle squeezing_;
    float factor_ = 1;  // what the object's scale is multiplied by now
    Vec2 usualScale_;
    Vec2 ownScale_;  // the one it was given last
    Picture usualPicture_;
};

}  // namespace platform
