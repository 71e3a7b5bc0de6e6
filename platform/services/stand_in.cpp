#include "platform/services/stand_in.h"

#include <algorithm>

#include "platform/base/main_thread_queue.h"

namespace platform {

namespace {

std::vector<StandInControl*>& controls() {
    static auto& list =
        *new std::vector<StandInControl*>;  // outlives the services, which end with the program
    return list;
}

std::vector<const OptionalStandIn*>& optional() {
    static std::vector<const OptionalStandIn*> list;
    return list;
}

}  // namespace

StandInControl::StandInControl(std::string name) : name_(std::move(name)), life_(std::make_shared<int>()) {
    controls().push_back(this);
}

StandInControl::~StandInControl() { std::erase(controls(), this); }

StandInControl* StandInControl::find(std::string_view name) {
    auto& list = controls();
    const auto found =
        std::find_if(list.rbegin(), list.rend(), [&](auto* control) { return control->name_ == name; });
    return found == list.rend() ? nullptr : *found;
}

std::span<StandInControl* const> StandInControl::all() { return controls(); }

void StandInControl::reply(std::function<void(bool)> done) const {
    if (answer == StandInAnswer::hang) return;
    const bool ok = answer != StandInAnswer::fail;
    const double wait = answer == StandInAnswer::late ? lateness : 0;
    if (answer == StandInAnswer::twice) later(wait, [done, ok] { done(ok); });
    later(wait, [done = std::move(done), ok] { done(ok); });
}

void StandInControl::later(double seconds, std::function<void()> call) const {
    MainThreadQueue::shared().postAfter(seconds, [life = std::weak_ptr(life_), call = std::move(call)] {
        if (!life.expired()) call();
    });
}

OptionalStandIn::OptionalStandIn(std::string_view itsName, void (*itsUse)(bool))
    : name(itsName), use(itsUse) {
    optional().push_back(this);
}

const std::vector<const OptionalStandIn*>& OptionalStandIn::all() { return optional(); }

bool setStandIn(std::string_view name, StandInAnswer answer) {
    for (const OptionalStandIn* service : optional())
        if (service->name == name && !StandInControl::find(name)) service->use(true);
    StandInControl* control = StandInControl::find(name);
    if (control) control->answer = answer;
    return control;
}

void dropStandIn(std::string_view name) {
    for (const OptionalStandIn* service : optional())
        if (service->name == name && StandInControl::find(name)) service->use(false);
}

}  // namespace platform
