#include "platform/motion/state_machine.h"

#include <algorithm>
#include <set>

#include "platform/base/log.h"

namespace platform {

DESCRIBE(StateMachine) {
    c.field("machine", &StateMachine::machine_);
    c.field("inside", &StateMachine::machine_);
    c.field("speed", &StateMachine::speed);
    c.operation("Play", &StateMachine::playNamed);
    c.operation("SetTrigger", &StateMachine::setOn);
    c.operation("SetBool", &StateMachine::setOn);
    c.operation("ClearBool", &StateMachine::setOff);
}

namespace {

// Once for each name: machines are asked every frame.
void reportUnknown(const Object& object, std::string_view what, std::string_view name) {
    static std::set<std::string> reported;
    std::string text =
        concat("There is no ", what, " \"", name, "\" in the state machine of ", object.name());
    if (reported.insert(text).second) logWarning(text);
}

bool passes(const Machine::Condition& condition, float value) {
    switch (condition.test) {
        case Machine::Test::equal:
            return value == condition.value;
        case Machine::Test::unequal:
            return value != condition.value;
        case Machine::Test::less:
            return value < condition.value;
        case Machine::Test::greater:
            return value > condition.value;
        case Machine::Test::atMost:
            return value <= condition.value;
        case Machine::Test::atLeast:
            return value >= condition.value;
    }
    return false;
}

int stateNamed(const Machine::Layer& layer, std::string_view name) {
    for (size_t i = 0; i < layer.states.size(); ++i)
        if (layer.states[i].clip.name == name) return int(i);
    return -1;
}

}  // namespace

// Parameters.

float* StateMachine::find(std::string_view name) {
    if (!machine_) return nullptr;
    if (values_.empty()) resetParameters();
    for (size_t i = 0; i < values_.size(); ++i)
        if (machine_->parameters[i].name == name) return &values_[i];
    return nullptr;
}

void StateMachine::set(std::string_view name, float value) {
    if (float* const known = find(name))
        *known = value;
    else
        reportUnknown(object(), "parameter", name);
}

float StateMachine::get(std::string_view name) const {
    const float* const known = const_cast<StateMachine*>(this)->find(name);
    if (!known) reportUnknown(object(), "parameter", name);
    return known ? *known : 0;
}

bool StateMachine::hasParameter(std::string_view name) const {
    return const_cast<StateMachine*>(this)->find(name) != nullptr;
}

void StateMachine::resetParameters() {
    values_.clear();
    if (!machine_) return;
    for (const Machine::Parameter& parameter : machine_->parameters) values_.push_back(parameter.value);
}

// States.

const Machine::State* StateMachine::stateOf(int layer) const {
    if (layer < 0 || layer >= int(layers_.size()) || layers_[size_t(layer)].state < 0) return nullptr;
    return &machine_->layers[size_t(layer)].states[size_t(layers_[size_t(layer)].state)];
}

const std::string& StateMachine::current(int layer) const {
    static const std::string none;
    const Machine::State* const state = stateOf(layer);
    return state ? state->clip.name : none;
}

float StateMachine::normalizedTime(int layer) const {
    const Machine::State* const state = stateOf(layer);
    if (!state) return 0;
    const float length = state->clip.clip->length;
    return length > 0 ? float(layers_[size_t(layer)].run.time()) / length : 1;
}

bool StateMachine::inTransition(int layer) const {
    return stateOf(layer) && layers_[size_t(layer)].run.blending();
}

float StateMachine::length(std::string_view name) const {
    if (machine_)
        for (const Machine::Layer& layer : machine_->layers)
            for (const Machine::State& state : layer.states)
                if (state.clip.name == name || state.clipName == name) return state.clip.clip->length;
    return 0;
}

bool StateMachine::hasState(std::string_view name, int layer) const {
    return machine_ && layer >= 0 && layer < int(machine_->layers.size()) &&
           stateNamed(machine_->layers[size_t(layer)], name) >= 0;
}

void StateMachine::play(std::string_view name, int layer, float share) {
    if (!hasState(name, layer)) return reportUnknown(object(), "state", name);
    if (acting()) enter(layer, stateNamed(machine_->layers[size_t(layer)], name), share, 0);
}

void StateMachine::call(const std::vector<OperationCall>& calls) {
    for (const OperationCall& one : calls) one.invoke(object());
}

void StateMachine::show(int layer, int index, float share, float blend) {
    const Machine::State& state = machine_->layers[size_t(layer)].states[size_t(index)];
    layers_[size_t(layer)].state = index;
    layers_[size_t(layer)].owesEnterCall = false;
    layers_[size_t(layer)].run.start(object(), state.clip.clip, share * state.clip.clip->length, blend);
}

void StateMachine::enter(int layer, int index, float share, float blend) {
    const auto machine = machine_;
    const uint32_t change = ++changes_;
    if (const Machine::State* const left = stateOf(layer)) {
        call(left->leave);
        if (change != changes_) return;  // it went elsewhere
    }
    show(layer, index, share, blend);
    call(machine->layers[size_t(layer)].states[size_t(index)].enter);
}

// A frame.

void StateMachine::onEnable() {
    if (!machine_) return;
    layers_.resize(machine_->layers.size());
    setMoving(true);
    for (size_t i = 0; i < layers_.size() && acting(); ++i) {
        if (machine_->layers[i].states.empty()) continue;
        show(int(i), 0, 0, 0);
        layers_[i].owesEnterCall = true;
    }
}

void StateMachine::onDisable() {
    setMoving(false);
    ++changes_;
    for (Layer& layer : layers_) {
        layer.run.stop();
        layer.state = -1;
    }
    resetParameters();
}

void StateMachine::advance() {
    for (size_t i = 0; i < layers_.size(); ++i)
        if (!advance(int(i))) return;
}

// False when the machine was hidden meanwhile.
bool StateMachine::advance(int layer) {
    const Machine::State* const state = stateOf(layer);
    if (!state) return acting();
    if (std::exchange(layers_[size_t(layer)].owesEnterCall, false)) {
        const uint32_t change = changes_;
        call(state->enter);
        if (change != changes_) return acting();
    }
    ClipRun& run = layers_[size_t(layer)].run;
    const ClipRun::Outcome outcome = run.advance(speed * state->clip.speed);
    if (outcome != ClipRun::Outcome::replaced && !follow(layer))
        run.finishFrame(outcome == ClipRun::Outcome::over);
    return acting();
}

bool StateMachine::holds(const Machine::Transition& transition, int layer) const {
    const int state = layers_[size_t(layer)].state;
    if (transition.from >= 0 && transition.from != state) return false;
    if (transition.at > 0 && normalizedTime(layer) < transition.at - 0.0001f) return false;
    bool triggered = false;
    for (const Machine::Condition& condition : transition.conditions) {
        if (!passes(condition, values_[size_t(condition.parameter)])) return false;
        triggered |= machine_->parameters[size_t(condition.parameter)].kind == Machine::Kind::trigger;
    }
    // From any state also to the same one again, but not in every frame.
    return transition.from >= 0 || transition.to != state || triggered;
}

// Takes the first transition that holds.
bool StateMachine::follow(int layer) {
    if (values_.empty()) resetParameters();
    for (const Machine::Transition& transition : machine_->layers[size_t(layer)].transitions) {
        if (!holds(transition, layer)) continue;
        for (const Machine::Condition& condition : transition.conditions)
            if (machine_->parameters[size_t(condition.parameter)].kind == Machine::Kind::trigger)
                values_[size_t(condition.parameter)] = 0;
        enter(layer, transition.to, 0, transition.blend);
        return true;
    }
    return false;
}

}  // namespace platform
