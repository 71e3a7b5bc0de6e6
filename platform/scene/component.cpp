#include "platform/scene/component.h"

#include "platform/base/log.h"
#include "platform/scene/world.h"

namespace platform {

const ClassInfo& Component::staticClass() {
    static const ClassInfo& info =
        ClassBuilder<Component>::build("Component", nullptr, 0, [](ClassBuilder<Component>& c) {
            c.property("enabled", &Component::enabled, &Component::setEnabled);
        });
    return info;
}

Component::Component() {
    static uint64_t made = 0;
    order_ = ++made;
}

void Component::setEnabled(bool enabled) {
    enabled_ = enabled;
    World::shared().refreshActing(*this);
}

SequenceHandle Component::start(Sequence sequence) {
    if (object_->activeInTree()) return SequenceRunner::shared().start(*this, std::move(sequence));
    logWarning("No sequence starts on ", object_->name(), " (", classInfo().name(), "): it is not active");
    return {};
}

void Component::stopSequences() { SequenceRunner::shared().stopAllOf(*this); }

}  // namespace platform
