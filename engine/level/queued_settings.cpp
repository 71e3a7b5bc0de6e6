#include "engine/level/queued_settings.h"

namespace engine {

DESCRIBE(QueuedSettings) {}

void QueuedSettings::init(StateMachine* animator) {
    animator_ = animator;
    waiting_.clear();
}

void QueuedSettings::onFixedUpdate() {
    if (waiting_.empty()) return;
    const auto apply = std::move(waiting_.back());
    waiting_.pop_back();
    if (animator_) apply(*animator_);
}

}  // namespace engine
