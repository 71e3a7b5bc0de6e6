#include "engine/core/message_center.h"

#include <algorithm>

#include "platform/base/log.h"

namespace engine {

// A list that a message goes along stays as it was: changes make another one.
void MessageCenter::add(const void* message, std::shared_ptr<const Listener> listener) {
    const std::lock_guard lock(mutex_);
    std::shared_ptr<const Listeners>& known = listeners_[message];
    Listeners changed = known ? *known : Listeners();
    if (std::ranges::any_of(changed, [&](const auto& other) { return other->equals(*listener); })) return;
    changed.push_back(std::move(listener));
    known = std::make_shared<const Listeners>(std::move(changed));
}

void MessageCenter::remove(const void* message, const Listener& listener) {
    const std::lock_guard lock(mutex_);
    const auto known = listeners_.find(message);
    if (known == listeners_.end()) return;
    Listeners changed = *known->second;
    std::erase_if(changed, [&](const auto& other) { return other->equals(listener); });
    if (changed.empty())
        listeners_.erase(known);
    else
        known->second = std::make_shared<const Listeners>(std::move(changed));
}

std::shared_ptr<const MessageCenter::Listeners> MessageCenter::listenersOf(const void* message) const {
    const std::lock_guard lock(mutex_);
    const auto known = listeners_.find(message);
    return known == listeners_.end() ? nullptr : known->second;
}

void MessageCenter::reportFailure(std::string_view message, const std::exception& error) {
    logError("消息处理异常: ", message, "\n", error.what());
}

}  // namespace engine
