#include "engine/level/animator_handle.h"

namespace engine {

DESCRIBE(AnimatorHandle) {}

void AnimatorHandle::init(StateMachine* animator) {
    animator_ = animator;
    nodes_.clear();
}

void AnimatorHandle::onFixedUpdate() {
    if (nodes_.empty()) return;
    const auto apply = std::move(nodes_.back());
    nodes_.pop_back();
    if (animator_) apply(*animator_);
}

}  // namespace engine
