// The old way to listen to messages: engine/core/message.h has today's.
#pragma once

#include "engine/core/message.h"

namespace engine {

struct MessageCenter : Singleton<MessageCenter> {
    void addListener(const auto& message, auto& object, auto method) { message.add(object, method); }
    void removeListener(const auto& message, auto& object, auto) { message.remove(object); }
    template <class T>
    void listen(T& object) {
        T::messages([&](const auto& message, auto method) { message.add(object, method); });
    }
    template <class T>
    void forget(T& object) {
        T::messages([&](const auto& message, auto) { message.remove(object); });
    }
};

}  // namespace engine
