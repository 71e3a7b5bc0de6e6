// The calls that components get each frame, and those for all of them at once.
#include <algorithm>

#include "platform/base/log.h"
#include "platform/scene/world_state.h"

namespace platform {

namespace detail {

void logFailedCall(const Component& component, const char* name, const std::exception& error) {
    std::string path = component.object().name();
    for (const Object* o = component.object().parent(); o; o = o->parent()) path = o->name() + "/" + path;
    const std::string call = component.classInfo().name() + "::" + name;
    writeLog(LogLevel::error, concat(call, " of ", path, ": ", error.what()), call);
}

}  // namespace detail

using detail::guarded;

void World::State::CallList::merge() {
    if (fresh.empty()) return;
    const auto byOrder = [](const Component* a, const Component* b) { return a->order_ < b->order_; };
    std::sort(fresh.begin(), fresh.end(), byOrder);
    const auto middle = components.insert(components.end(), fresh.begin(), fresh.end());
    std::inplace_merge(components.begin(), middle, components.end(), byOrder);
    fresh.clear();
}

void World::State::CallList::dropIdle() {
    const auto idle = [this](Component* component) {
        if (component->acting_) return false;
        component->listed_ &= uint8_t(~call);
        return true;
    };
    std::erase_if(components, idle);
    std::erase_if(fresh, idle);
}

// Those that wait now; what their calls switch on waits in turn.
void World::startWaiting() {
    std::vector<Component*> due;
    due.swap(state_->toStart);
    for (Component* component : due) {
        component->startQueued_ = false;
        if (!component->acting_ || component->started_) continue;
        component->started_ = true;
        guarded(*component, "onStart", [&] { component->onStart(); });
    }
}

// Ends the rounds below when each call makes a new component with such a call; the rest waits for the next
// frame.
constexpr int mostRounds = 100;

void World::startAll() {
    for (int round = 0; round < mostRounds && !state_->toStart.empty(); ++round) startWaiting();
}

void World::callFirstFrames() {
    ++state_->frame;
    if (std::exchange(state_->someIdle, false))
        for (State::CallList* list : state_->lists) list->dropIdle();
    startWaiting();
}

void World::callFixedUpdates() {
    state_->fixedUpdates.merge();
    for (Component* component : state_->fixedUpdates.components)
        if (component->acting_ && component->actingSince_ < state_->frame)
            guarded(*component, "onFixedUpdate", [&] { component->onFixedUpdate(); });
}

void World::callUpdates() {
    state_->updates.merge();
    for (Component* component : state_->updates.components)
        if (component->acting_ && component->actingSince_ < state_->frame)
            guarded(*component, "onUpdate", [&] { component->onUpdate(); });
}

void World::callLateUpdates() {
    startAll();
    state_->lateUpdates.merge();
    for (Component* component : state_->lateUpdates.components)
        if (component->acting_) guarded(*component, "onLateUpdate", [&] { component->onLateUpdate(); });
    callNewcomers();
}

// What was switched on after its turn still gets its first-frame and late calls before it is drawn.
void World::callNewcomers() {
    startAll();
    for (int round = 0; round < mostRounds && !state_->lateUpdates.fresh.empty(); ++round) {
        const std::vector<Component*> newcomers = state_->lateUpdates.fresh;
        state_->lateUpdates.merge();
        for (Component* component : newcomers)
            if (component->acting_) guarded(*component, "onLateUpdate", [&] { component->onLateUpdate(); });
        startAll();
    }
}

template <class Call>
void World::callAll(CallMask wanted, const char* name, Call call) {
    std::vector<Component*> acting = findAll(Component::staticClass());
    std::erase_if(acting, [&](const Component* component) { return !(component->calls_ & wanted); });
    for (Component* component : acting)
        if (component->acting_) guarded(*component, name, [&] { call(*component); });
}

void World::callPause(bool paused) {
    callAll(callsPause, "onPause", [&](Component& component) { component.onPause(paused); });
}

void World::callQuit() {
    callAll(callsQuit, "onQuit", [](Component& component) { component.onQuit(); });
}

void World::callFocus(bool focus) {
    callAll(callsFocus, "onFocus", [&](Component& component) { component.onFocus(focus); });
}

void World::callSceneLoaded() {
    const std::string scene = state_->scene;
    callAll(callsSceneLoaded, "onSceneLoaded", [&](Component& component) { component.onSceneLoaded(scene); });
}

}  // namespace platform
