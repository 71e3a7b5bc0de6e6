// Messages by which those talk who must not know one another. Each is declared once, with the types of what it
// carries, and named after what has happened; whoever sends it is right with nobody listening. It is delivered
// at once, on the sender's stack.
//
//   inline const Message<int> coinsArrived{"coinsArrived"};  // how many
//   coinsArrived.send(50);
//
// Whoever hears several names them in one place, and listens from its creation to its end:
//
//   void MergeStage::messages(auto&& each) {
//       each(onWayDone, &MergeStage::fillWay);
//       each(onGradeMade, &MergeStage::lightIcon);
//   }
//   void MergeStage::onCreate() { MessageCenter::instance().listen(*this); }
//   void MergeStage::onDestroy() { MessageCenter::instance().forget(*this); }
#pragma once

#include <exception>
#include <memory>
#include <mutex>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/event_system.h"
#include "engine/core/singleton.h"
#include "platform/scene/component.h"

namespace engine {

// One object for the whole program: it is told apart by its address.
template <class... Payload>
struct Message {
    std::string_view name;

    void send(const std::type_identity_t<Payload>&... payload) const;
    void sendLater(const std::type_identity_t<Payload>&... payload) const;  // among the events that wait
};

class MessageCenter : public Singleton<MessageCenter> {
  public:
    // The same method of the same object is called once only, however often it was added.
    template <class T, class Method, class... Payload>
    void addListener(const Message<Payload...>& message, T& object, Method method) {
        add(&message, std::make_shared<MethodOf<T, Method, Payload...>>(object, method));
    }
    template <class T, class Method, class... Payload>
    void removeListener(const Message<Payload...>& message, T& object, Method method) {
        remove(&message, MethodOf<T, Method, Payload...>(object, method));
    }
    template <class T>
    void listen(T& object) {
        T::messages([&](const auto& message, auto method) { addListener(message, object, method); });
    }
    template <class T>
    void forget(T& object) {
        T::messages([&](const auto& message, auto method) { removeListener(message, object, method); });
    }
    // To all who listen now. Whoever comes meanwhile hears the next one, and a listener that fails keeps it
    // from nobody else.
    template <class... Payload>
    void send(const Message<Payload...>& message, const std::type_identity_t<Payload>&... payload) {
        const std::shared_ptr<const Listeners> listeners = listenersOf(&message);
        if (!listeners) return;
        for (const std::shared_ptr<const Listener>& listener : *listeners) try {
                static_cast<const ListenerOf<Payload...>&>(*listener).call(payload...);
            } catch (const std::exception& error) {
                reportFailure(message.name, error);
            }
    }

  private:
    struct Listener {
        virtual ~Listener() = default;
        virtual bool equals(const Listener& other) const = 0;
    };
    template <class... Payload>
    struct ListenerOf : Listener {
        virtual void call(const Payload&... payload) const = 0;
    };
    template <class T, class Method, class... Payload>
    struct MethodOf final : ListenerOf<Payload...> {
        MethodOf(T& object, Method method) : object(&object), owner(&object), method(method) {}
        // A component may be destroyed while a message goes round.
        void call(const Payload&... payload) const override {
            if (owner) ((*owner).*method)(payload...);
        }
        bool equals(const Listener& other) const override {
            const auto* same = dynamic_cast<const MethodOf*>(&other);
            return same && same->object == object && same->method == method;
        }
        const T* object;
        std::conditional_t<std::is_base_of_v<Component, T>, Ref<T>, T*> owner;
        Method method;
    };
    using Listeners = std::vector<std::shared_ptr<const Listener>>;

    void add(const void* message, std::shared_ptr<const Listener> listener);
    void remove(const void* message, const Listener& listener);
    std::shared_ptr<const Listeners> listenersOf(const void* message) const;
    static void reportFailure(std::string_view message, const std::exception& error);

    mutable std::mutex mutex_;  // held for the lists only, never while somebody listens
    std::unordered_map<const void*, std::shared_ptr<const Listeners>> listeners_;  // none of them empty
};

template <class... Payload>
void Message<Payload...>::send(const std::type_identity_t<Payload>&... payload) const {
    MessageCenter::instance().send(*this, payload...);
}

template <class... Payload>
void Message<Payload...>::sendLater(const std::type_identity_t<Payload>&... payload) const {
    EventSystem::instance().callLater([this, payload...] { send(payload...); });
}

}  // namespace engine
