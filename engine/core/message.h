// Messages by which those talk who must not know one another. Each is declared once, beside what it is about
// and with the types of what it carries, and is named after what has happened; whoever sends it is right with
// nobody listening.
//
//   inline const Message<int> coinsChanged;              // so many there are now
//   coinsChanged.send(50);                               // heard at once, on the sender's stack
//   coinsChanged.add(*this, &CoinDisplay::show);         // in onCreate: as long as this component lives
//   coinsChanged.add(*this, [this] { refresh(); });
#pragma once

#include "engine/core/event_system.h"
#include "platform/scene/listeners.h"

template <class... Payload>
class Hearing;  // of tests (tests/engine/hearing.h)

namespace engine {

template <class... Payload>
class Message {
  public:
    Message() = default;
    Message(const Message&) = delete;

    template <class T, class Call>
    void add(T& listener, Call call) const {
        if constexpr (std::is_invocable_v<Call>)  // doesn't care about the details
            listeners_.add(listener, [call](const auto&...) { call(); });
        else
            listeners_.add(listener, std::move(call));
    }
    void remove(const Component& listener) const { listeners_.remove(listener); }

    void send(const std::type_identity_t<Payload>&... payload) const { listeners_.call(payload...); }
    // Among the events that wait, so with the next frame.
    void sendLater(const std::type_identity_t<Payload>&... payload) const {
        EventSystem::instance().callLater([this, payload...] { send(payload...); });
    }

  private:
    template <class...>
    friend class ::Hearing;

    mutable Listeners<Payload...> listeners_{};  // declarations read better as constants
};

}  // namespace engine
