#include "engine/core/event_system.h"

#include "engine/core/event_system_man.h"
#include "platform/app/frame_loop.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"

namespace engine {

namespace {
// At least this long between two delayed events, in ticks of 100 ns.
constexpr int64_t delayedGap = 200;

int64_t now() { return int64_t(gameClock().realTime() * DateTime::perSecond); }

// Progress and reports travel through the queue: nothing of it may be lost with the program.
const FrameStep deliverWhatWaits(Phase::leaving, [] { EventSystem::Instance().Tick(); });
}  // namespace

DESCRIBE(EventSystemMan) {}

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

void EventSystem::RegisterEventHandle(EventId id, const EventHandler& handler) {
    EventSystemMan::Instance().Check();
    Define& define = defines_.try_emplace(id.hash(), Define{id, std::make_shared<Handlers>()}).first->second;
    if (std::find(define.handlers->begin(), define.handlers->end(), handler) != define.handlers->end())
        return;
    if (define.handlers.use_count() > 1) define.handlers = std::make_shared<Handlers>(*define.handlers);
    define.handlers->push_back(handler);
}

void EventSystem::UnRegistEventHandle(EventId id, const EventHandler& handler) {
    auto define = defines_.find(id.hash());
    if (define == defines_.end()) return;
    auto& handlers = define->second.handlers;
    auto found = std::find(handlers->begin(), handlers->end(), handler);
    if (found == handlers->end()) return;
    const auto index = found - handlers->begin();
    if (handlers.use_count() > 1) handlers = std::make_shared<Handlers>(*handlers);
    handlers->erase(handlers->begin() + index);
}

EventSystem::Waiting EventSystem::wait(Define& define, std::initializer_list<Value> values) {
    Waiting event{&define, values.size(), {}, {}};
    if (values.size() <= inlineValues)
        std::copy(values.begin(), values.end(), event.values.begin());
    else
        event.more = values;
    return event;
}

void EventSystem::queue(EventId id, std::initializer_list<Value> values) {
    queue_.push_back(wait(defines_.at(id.hash()), values));
}

void EventSystem::queueDelayed(EventId id, std::initializer_list<Value> values) {
    auto define = defines_.find(id.hash());
    if (define == defines_.end()) return;
    for (const Waiting& event : delayed_)
        if (event.define == &define->second) return;
    lastDelayed_ = now();
    delayed_.push_back(wait(define->second, values));
}

void EventSystem::deliver(EventId id, std::span<const Value> values) {
    auto define = defines_.find(id.hash());
    if (define == defines_.end()) return;
    const std::shared_ptr<Handlers> handlers = define->second.handlers;
    const Payload payload(values);
    for (const EventHandler& handler : *handlers) handler(id, payload);
}

void EventSystem::deliverLogged(const Waiting& event) {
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

void EventSystem::Tick() {
    if (!delayed_.empty() && now() - lastDelayed_ >= delayedGap) {
        lastDelayed_ = now();
        const Waiting event = std::move(delayed_.front());
        delayed_.pop_front();
        if (event.define->handlers->empty())
            logWarning("evt.eventDefine.FuncNotify evt.eventDefine.idEvent ", event.define->id.text());
        deliverLogged(event);
    }
    // Handlers may push more, and may run the bus again at pause: each event is taken out before it is
    // delivered.
    while (next_ < queue_.size()) {
        const Waiting event = std::move(queue_[next_++]);
        deliverLogged(event);
    }
    queue_.clear();
    next_ = 0;
}

void EventSystem::Clear() {
    defines_.clear();
    queue_.clear();
    next_ = 0;
    delayed_.clear();
}

}  // namespace engine
