#include "platform/ui/control.h"

#include "platform/base/clock.h"
#include "platform/drawing/image.h"

namespace platform {

DESCRIBE(Control) {
    c.cloned(&Control::usualPicture_);
    c.property("interactable", &Control::interactable, &Control::setInteractable);
    c.field("squeeze", &Control::squeeze);
    c.field("sound", &Control::sound);
    c.field("offPicture", &Control::offPicture);
}

void Control::onEnable() { showWhetherOff(); }

void Control::onDisable() {
    squeezing_.stop();
    setFactor(1);
    if (std::exchange(held_, false)) held.call(false);
}

void Control::setInteractable(bool interactable) {
    if (interactable_ == interactable) return;
    interactable_ = interactable;
    if (acting()) showWhetherOff();
}

namespace {

// What stands on the control: its words and icons.
void showGrey(Object& control, bool grey) {
    for (Graphic* graphic : control.getAllInChildren<Graphic>(true))
        if (&graphic->object() != &control) graphic->grey = grey;
}

}  // namespace

void Control::showWhetherOff() {
    Image* image = offPicture ? object().get<Image>() : nullptr;
    if (!image) return;
    if (interactable_ && image->picture == offPicture) {
        image->picture = usualPicture_;
        showGrey(object(), false);
    } else if (!interactable_ && image->picture != offPicture) {
        usualPicture_ = image->picture;
        image->picture = offPicture;
        showGrey(object(), true);
    }
}

bool Control::onPress(const PointerEvent& event) {
    if (!interactable_ || event.button != MouseButton::left) return true;
    held_ = true;
    squeezing_.stop();
    if (squeeze != 1) squeezing_ = start(squeezeTo(squeeze, Ease::outQuad, 0.07f));
    held.call(true);
    return true;
}

void Control::onRelease(const PointerEvent&) {
    if (!std::exchange(held_, false)) return;
    squeezing_.stop();
    if (factor_ != 1) squeezing_ = start(squeezeTo(1, Ease::outBack, 0.2f));
    held.call(false);
}

Sequence Control::squeezeTo(float factor, Ease ease, float time) {
    const float from = factor_;
    const int frames = framesFor(time);
    for (int frame = 1; frame <= frames; ++frame) {
        const float way = eased(ease, float(frame) / float(frames));
        if (!setFactor(frame == frames ? factor : lerp(from, factor, way))) co_return;
        co_await nextFrame();
    }
}

bool Control::setFactor(float factor) {
    const Vec2 scale = object().localScale();
    if (factor_ == 1) {
        usualScale_ = scale;
    } else if (!(scale == ownScale_)) {
        factor_ = 1;
        return false;
    }
    factor_ = factor;
    ownScale_ = usualScale_ * factor;
    object().setLocalScale(ownScale_);
    return true;
}

}  // namespace platform
