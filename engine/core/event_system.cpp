#include "engine/core/event_system.h"

#include <algorithm>
#include <array>
#include <deque>
#include <memory>
#include <unordered_map>

#include "engine/core/event_delivery.h"
#include "platform/app/frame_loop.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"

namespace engine {

namespace {
// At least this long between two delayed events, in ticks of 100 ns.
constexpr int64_t delayedGap = 200;

int64_t now() { return int64_t(gameClock().realTime() * DateTime::perSecond); }

// Progress and reports travel through the queue: nothing of it may be lost with the program.
const FrameStep deliverWhatWaits(Phase::leaving, [] { EventSystem::instance().tick(); });
using Handlers = std::vector<EventHandler>;
struct Define {
    EventId id;
    std::shared_ptr<Handlers> handlers;  // replaced, not changed, while a delivery walks it
};

constexpr size_t inlineValues = 6;
struct Waiting {
    const Define* define = nullptr;
    size_t count = 0;
    std::array<Value, inlineValues> values;
    std::vector<Value> more;     // all of them, when they are too many for the array
    std::function<void()> call;  // in place of an event
    std::span<const Value> payload() const {
        return more.empty() ? std::span(values.data(), count) : std::span(more);
    }
};

Waiting wait(const Define& define, std::initializer_list<Value> values) {
    Waiting event{.define = &define, .count = values.size()};
    if (values.size() <= inlineValues)
        std::copy(values.begin(), values.end(), event.values.begin());
    else
        event.more = values;
    return event;
}

void deliverLogged(const Waiting& event) {
    if (event.call) {
        try {
            event.call();
        } catch (const std::exception& error) {
            writeLog(LogLevel::error, error.what(), "a call that waited");
        }
        return;
    }
    const std::shared_ptr<Handlers> handlers = event.define->handlers;
    const Payload payload(event.payload());
    for (const EventHandler& handler : *handlers) {
        try {
            handler(event.define->id, payload);
        } catch (const std::exception& error) {
            writeLog(LogLevel::error, error.what(), event.define->id.text());
        }
    }
}
}  // namespace

struct EventSystem::State {
    std::unordered_map<uint64_t, Define> defines;
    std::vector<Waiting> queue;
    size_t next = 0;  // first of the queue that is not delivered yet
    std::deque<Waiting> delayed;
    int64_t lastDelayed = 0;

    static State& shared() {
        static State state;
        return state;
    }
};

EventSystem::EventSystem() : state_(State::shared()) {}

DESCRIBE(EventDelivery) {}

Payload::Payload(std::span<const Value> values) : values_(values) {
    if (values.size() == 1 && values[0].kind() == Value::Kind::list) values_ = values[0].asList();
}

const Value& Payload::operator[](int index) const {
    if (index < 0 || index >= size())
        throw ValueError(concat("payload has ", size(), " values, number ", index, " was asked for"));
    return values_[index];
}

void EventHandler::operator()(EventId id, const Payload& payload) const {
    if (!owned_ || owner_) call_(*this, id, payload);
}

bool EventHandler::operator==(const EventHandler& other) const {
    return object_ == other.object_ && owner_ == other.owner_ &&
           std::memcmp(method_, other.method_, sizeof method_) == 0;
}

void EventSystem::addHandler(EventId id, const EventHandler& handler) {
    EventDelivery::instance().check();
    Define& define =
        state_.defines.try_emplace(id.hash(), Define{id, std::make_shared<Handlers>()}).first->second;
    if (std::find(define.handlers->begin(), define.handlers->end(), handler) != define.handlers->end())
        return;
    if (define.handlers.use_count() > 1) define.handlers = std::make_shared<Handlers>(*define.handlers);
    define.handlers->push_back(handler);
}

void EventSystem::removeHandler(EventId id, const EventHandler& handler) {
    auto define = state_.defines.find(id.hash());
    if (define == state_.defines.end()) return;
    auto& handlers = define->second.handlers;
    auto found = std::find(handlers->begin(), handlers->end(), handler);
    if (found == handlers->end()) return;
    const auto index = found - handlers->begin();
    if (handlers.use_count() > 1) handlers = std::make_shared<Handlers>(*handlers);
    handlers->erase(handlers->begin() + index);
}

bool EventSystem::known(EventId id) const { return state_.defines.contains(id.hash()); }

void EventSystem::queue(EventId id, std::initializer_list<Value> values) {
    state_.queue.push_back(wait(state_.defines.at(id.hash()), values));
}

void EventSystem::callLater(std::function<void()> call) { state_.queue.push_back({.call = std::move(call)}); }

void EventSystem::queueDelayed(EventId id, std::initializer_list<Value> values) {
    auto define = state_.defines.find(id.hash());
    if (define == state_.defines.end()) return;
    for (const Waiting& event : state_.delayed)
        if (event.define == &define->second) return;
    state_.lastDelayed = now();
    state_.delayed.push_back(wait(define->second, values));
}

void EventSystem::deliver(EventId id, std::span<const Value> values) {
    auto define = state_.defines.find(id.hash());
    if (define == state_.defines.end()) return;
    const std::shared_ptr<Handlers> handlers = define->second.handlers;
    const Payload payload(values);
    for (const EventHandler& handler : *handlers) handler(id, payload);
}

void EventSystem::tick() {
    if (!state_.delayed.empty() && now() - state_.lastDelayed >= delayedGap) {
        state_.lastDelayed = now();
        const Waiting event = std::move(state_.delayed.front());
        state_.delayed.pop_front();
        if (event.define->handlers->empty())
            logWarning("evt.eventDefine.FuncNotify evt.eventDefine.idEvent ", event.define->id.text());
        deliverLogged(event);
    }
    // Handlers may push more, and may run the bus again at pause: each event is taken out before it is
    // delivered.
    while (state_.next < state_.queue.size()) {
        const Waiting event = std::move(state_.queue[state_.next++]);
        deliverLogged(event);
    }
    state_.queue.clear();
    state_.next = 0;
}

void EventSystem::clear() {
    state_.defines.clear();
    state_.queue.clear();
    state_.next = 0;
    state_.delayed.clear();
}

}  // namespace engine
