// Settings of a state machine that wait for their turn: one is applied with each fixed step, the newest
// first. None of the present pieces and obstacles needs it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/motion/state_machine.h"

namespace engine {

class QueuedSettings : public Component {
    COMPONENT(QueuedSettings, Component)
  public:
    void init(StateMachine* animator);
    void setTrigger(std::string_view name) { push(name, &StateMachine::setTrigger); }
    void setBool(std::string_view name, bool value) { push(name, &StateMachine::setBool, value); }
    void setFloat(std::string_view name, float value) { push(name, &StateMachine::setFloat, value); }

    void onFixedUpdate() override;

  private:
    template <class... Values>
    void push(std::string_view name, void (StateMachine::*set)(std::string_view, Values...),
              Values... values) {
        waiting_.emplace_back([name = std::string(name), set, values...](StateMachine& machine) {
            (machine.*set)(name, values...);
        });
    }

    Ref<StateMachine> animator_;
    std::vector<std::function<void(StateMachine&)>> waiting_;
};

}  // namespace engine
