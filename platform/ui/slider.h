// A value between two ends, dragged by the player or, when it isn't interactable, only shown: progress bars.
#pragma once

#include "platform/drawing/image.h"
#include "platform/scene/binding.h"
#include "platform/scene/listeners.h"
#include "platform/ui/pointer.h"

namespace platform {

class Slider : public PointerTarget {
    COMPONENT(Slider, PointerTarget)
  public:
    float value() const { return value_; }
    // Kept between the ends; tells the listeners only when it changes.
    void setValue(float value);
    float share() const;  // of the way from `least` to `most`

    float least = 0;
    float most = 1;
    bool whole = false;  // whole numbers only
    bool vertical = false;
    bool interactable = true;
    Ref<Image> fill;   // shows that share of itself
    Ref<Object> knob;  // moves along the rectangle of its parent

    Bindings change;           // what the template says; gets the new value
    Listeners<float> changed;  // from code

    void onEnable() override;
    bool onPress(const PointerEvent& event) override;
    bool onDragBegin(const PointerEvent& event) override;
    void onDrag(const PointerEvent& event) override;

  private:
    void follow(const PointerEvent& event);
    void show();
    float value_ = 0;
};

}  // namespace platform
