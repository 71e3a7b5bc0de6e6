#include "platform/ui/toggle.h"

#include "platform/drawing/image.h"

namespace platform {

DESCRIBE(ToggleGroup) { c.field("allowNone", &ToggleGroup::allowNone); }

DESCRIBE(Toggle) {
    c.cloned(&Toggle::on_);  // before the property, which then finds nothing to do
    c.field("group", &Toggle::group);
    c.field("mark", &Toggle::mark);
    c.field("onPicture", &Toggle::onPicture);
    c.field("notPicture", &Toggle::notPicture);
    c.property("on", &Toggle::on, &Toggle::setOn);
    c.field("change", &Toggle::change);
    c.operation("SetOn", &Toggle::setOn);
}

Toggle* ToggleGroup::chosen() const {
    for (const Ref<Toggle>& toggle : toggles_)
        if (toggle && toggle->on()) return toggle.get();
    return nullptr;
}

void Toggle::onEnable() {
    Base::onEnable();
    if (group) group->toggles_.push_back(this);
    show();
}

void Toggle::onDisable() {
    Base::onDisable();
    if (group) std::erase(group->toggles_, Ref<Toggle>(this));
}

void Toggle::setOn(bool on) {
    if (on_ == on) return;
    on_ = on;
    // A template that is being read has nobody to tell yet.
    if (!acting()) return;
    show();
    if (on && group) {
        const std::vector<Ref<Toggle>> others = group->toggles_;
        for (const Ref<Toggle>& other : others)
            if (other && !(other == this)) other->setOn(false);
    }
    const Ref<Toggle> self = this;
    invoke(change, on);
    if (self) changed.call(on);
}

void Toggle::onClick(const PointerEvent& event) {
    if (!interactable() || event.button != MouseButton::left) return;
    if (on_ && group && !group->allowNone) return;
    tellUsed();
    setOn(!on_);
}

void Toggle::show() {
    if (mark) mark->setActive(on_);
    const Picture picture = on_ ? onPicture : notPicture;
    Image* image = picture ? object().get<Image>() : nullptr;
    if (image) image->picture = picture;
}

}  // namespace platform
