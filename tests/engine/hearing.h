// Calls a function at each message of a kind, as long as it lives.
//
//   const Hearing cleared(pieceCleared, [&](const Jewel* piece) { gone.insert(piece); });
#pragma once

#include "engine/core/message.h"

template <class... Payload>
class Hearing {
  public:
    Hearing(const engine::Message<Payload...>& message,
            std::type_identity_t<typename engine::Message<Payload...>::Hearing> then)
        : message_(message), then_(std::move(then)) {
        message_.tests.push_back(&then_);
    }
    Hearing(const Hearing&) = delete;
    ~Hearing() { std::erase(message_.tests, &then_); }

  private:
    const engine::Message<Payload...>& message_;
    const typename engine::Message<Payload...>::Hearing then_;
};
