// Calls a function at each message of a kind, as long as it lives.
//
//   const Hearing cleared(pieceCleared, [&](const Jewel* piece) { gone.insert(piece); });
#pragma once

#include "engine/core/message.h"

template <class... Payload>
class Hearing {
  public:
    Hearing(const engine::Message<Payload...>& message,
            std::function<void(const std::type_identity_t<Payload>&...)> then)
        : tests_(message.listeners_.tests), call_([then = std::move(then)](void* arguments) {
              std::apply(then, *static_cast<std::tuple<Payload&...>*>(arguments));
          }) {
        tests_.push_back(&call_);
    }
    Hearing(const Hearing&) = delete;
    ~Hearing() { std::erase(tests_, &call_); }

  private:
    std::vector<const std::function<void(void*)>*>& tests_;
    const std::function<void(void*)> call_;
};
