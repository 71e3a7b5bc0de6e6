// The event bus: whoever must not know one another talk through it. An event is an id and its payload; ids
// are texts that are written where they are sent and handled, and compared as numbers.
//
//   EventSystem::instance().sendNow("EVENT_EJECT", column, row);
//
// A class that handles events keeps one table of them and registers it as a whole. A row names a method, or
// is a function of its own:
//
//   const EventTable<Header> Header::events = {
//       {"EVENT_HEADER_SLIDEOUT", &Header::slideOut},
//       {"EVENT_HEADERMOVE_SETMOVE", [](Header& h, const Payload& p) { h.setMoves(p[0].asInt()); }},
//   };
//   void Header::onCreate() { events.registerFor(*this); }
//   void Header::onDestroy() { events.unregisterFor(*this); }
#pragma once

#include <cstring>
#include <functional>
#include <initializer_list>
#include <span>
#include <vector>

#include "engine/core/singleton.h"
#include "platform/scene/component.h"

namespace engine {

// The number of an event's text. Literals are hashed by the compiler.
class EventId {
  public:
    template <size_t n>
    consteval EventId(const char (&text)[n]) : hash_(hashOf({text, n - 1})), text_(text) {}
    // For ids put together at run time; `text` must outlive the program's use of the id.
    static constexpr EventId named(std::string_view text) { return {hashOf(text), text}; }

    constexpr uint64_t hash() const { return hash_; }
    constexpr std::string_view text() const { return text_; }
    constexpr bool operator==(const EventId& other) const { return hash_ == other.hash_; }

  private:
    constexpr EventId(uint64_t hash, std::string_view text) : hash_(hash), text_(text) {}
    static constexpr uint64_t hashOf(std::string_view text) {
        uint64_t hash = 0xcbf29ce484222325;
        for (char c : text) hash = (hash ^ uint8_t(c)) * 0x100000001b3;
        return hash;
    }

    uint64_t hash_;
    std::string_view text_;
};

// What an event carries: its values in order. A payload that is one list reads as that list's elements.
// Reading beyond the end throws ValueError, as does reading a value as another kind.
class Payload {
  public:
    explicit Payload(std::span<const Value> values);

    int size() const { return int(values_.size()); }
    const Value& operator[](int index) const;
    // The value at the index, or this when the sender left it out.
    template <class T>
    T get(int index, T fallback) const;
    std::span<const Value> all() const { return values_; }

  private:
    std::span<const Value> values_;
};

// One method or function for one object; equal when both are the same. A handler whose component was
// destroyed is passed over.
class EventHandler {
  public:
    using Call = void (*)(const EventHandler&, EventId, const Payload&);

    template <class T>
    EventHandler(T& object, void (T::*method)(const Payload&))
        : EventHandler(object, &callMethod<T>, &method, sizeof method) {}
    template <class T>
    EventHandler(T& object, void (T::*method)(EventId, const Payload&))
        : EventHandler(object, &callMethodWithId<T>, &method, sizeof method) {}
    template <class T>
    EventHandler(T& object, void (*function)(T&, const Payload&))
        : EventHandler(object, &callFunction<T>, &function, sizeof function) {}

    void operator()(EventId id, const Payload& payload) const;
    bool operator==(const EventHandler& other) const;

  private:
    template <class T>
    EventHandler(T& object, Call call, const void* method, size_t size) : call_(call), object_(&object) {
        static_assert(sizeof method_ >= sizeof(void(T::*)(const Payload&)));
        std::memcpy(method_, method, size);
        if constexpr (std::is_base_of_v<Component, T>) owner_ = &object, owned_ = true;
    }
    template <class T>
    static void callMethod(const EventHandler& handler, EventId, const Payload& payload) {
        void (T::*method)(const Payload&);
        std::memcpy(&method, handler.method_, sizeof method);
        (static_cast<T*>(handler.object_)->*method)(payload);
    }
    template <class T>
    static void callMethodWithId(const EventHandler& handler, EventId id, const Payload& payload) {
        void (T::*method)(EventId, const Payload&);
        std::memcpy(&method, handler.method_, sizeof method);
        (static_cast<T*>(handler.object_)->*method)(id, payload);
    }
    template <class T>
    static void callFunction(const EventHandler& handler, EventId, const Payload& payload) {
        void (*function)(T&, const Payload&);
        std::memcpy(&function, handler.method_, sizeof function);
        function(*static_cast<T*>(handler.object_), payload);
    }

    Call call_;
    void* object_;
    Ref<Component> owner_;
    bool owned_ = false;
    alignas(void*) std::byte method_[2 * sizeof(void*)] = {};
};

class EventSystem : public Singleton<EventSystem> {
  public:
    void addHandler(EventId id, const EventHandler& handler);
    void removeHandler(EventId id, const EventHandler& handler);

    // Delivered by the next tick. Without payload the handlers get an empty text. Events for an id that never
    // had a handler are dropped.
    template <class... Values>
    void send(EventId id, Values&&... values) {
        if (!known(id)) return;
        if constexpr (sizeof...(values) == 0)
            queue(id, {Value("")});
        else
            queue(id, {Value(std::forward<Values>(values))...});
    }
    // Delivered now, on the caller's stack; a handler's exception reaches the caller.
    template <class... Values>
    void sendNow(EventId id, Values&&... values) {
        if constexpr (sizeof...(values) == 0) {
            static const Value empty("");
            deliver(id, {&empty, 1});
        } else {
            const Value payload[] = {Value(std::forward<Values>(values))...};
            deliver(id, payload);
        }
    }
    // Delivered alone by one of the next ticks; dropped while one of the same id waits.
    template <class... Values>
    void sendLater(EventId id, Values&&... values) {
        if constexpr (sizeof...(values) == 0)
            queueDelayed(id, {Value("")});
        else
            queueDelayed(id, {Value(std::forward<Values>(values))...});
    }

    // A plain call that waits among the events of send().
    void callLater(std::function<void()> call);

    // Delivers one delayed event and the whole queue: once a frame, and before settings are written at pause
    // and quit. A handler's exception is logged and ends only its own delivery.
    void tick();

    // Forgets handlers and waiting events: between tests.
    void clear();

  private:
    friend class Singleton<EventSystem>;
    EventSystem();

    bool known(EventId id) const;
    void queue(EventId id, std::initializer_list<Value> values);
    void queueDelayed(EventId id, std::initializer_list<Value> values);
    void deliver(EventId id, std::span<const Value> values);

    struct State;  // handlers and waiting events
    State& state_;
};

// The events a class handles, by id and method.
template <class T>
class EventTable {
  public:
    struct Row {
        Row(EventId id, void (T::*method)(const Payload&)) : id(id), method(method) {}
        Row(EventId id, void (*function)(T&, const Payload&)) : id(id), function(function) {}

        EventHandler handlerOf(T& object) const {
            return method ? EventHandler(object, method) : EventHandler(object, function);
        }

        EventId id;
        void (T::*method)(const Payload&) = nullptr;
        void (*function)(T&, const Payload&) = nullptr;
    };
    EventTable(std::initializer_list<Row> rows) : rows_(rows) {}

    void registerFor(T& object) const {
        for (const Row& row : rows_) EventSystem::instance().addHandler(row.id, row.handlerOf(object));
    }
    void unregisterFor(T& object) const {
        for (const Row& row : rows_) EventSystem::instance().removeHandler(row.id, row.handlerOf(object));
    }

  private:
    std::vector<Row> rows_;
};

template <class T>
T Payload::get(int index, T fallback) const {
    if (index >= size()) return fallback;
    const Value& value = values_[index];
    if constexpr (std::is_same_v<T, bool>)
        return value.asBool();
    else if constexpr (std::is_enum_v<T> || std::is_integral_v<T>)
        return T(value.asInt64());
    else if constexpr (std::is_floating_point_v<T>)
        return T(value.asDouble());
    else
        return T(value.asText());
}

}  // namespace engine
