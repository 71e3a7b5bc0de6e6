// Calls a function at each message of a kind, as long as it lives.
//
//   const Hearing cleared(pieceCleared, [&](const Jewel* piece) { gone.insert(piece); });
#pragma once

#include <functional>

#include "engine/core/message_center.h"

template <class... Payload>
class Hearing {
  public:
    Hearing(const engine::Message<Payload...>& message,
            std::type_identity_t<std::function<void(const Payload&...)>> then)
        : message_(message), then_(std::move(then)) {
        engine::MessageCenter::instance().addListener(message_, *this, &Hearing::hear);
    }
    Hearing(const Hearing&) = delete;
    ~Hearing() { engine::MessageCenter::instance().removeListener(message_, *this, &Hearing::hear); }

  private:
    void hear(const Payload&... payload) { then_(payload...); }

    const engine::Message<Payload...>& message_;
    std::function<void(const Payload&...)> then_;
};
