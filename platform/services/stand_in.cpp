#include "platform/services/stand_in.h"

#include <algorithm>
#include <vector>

namespace platform {

namespace {

std::vector<StandInControl*>& controls() {
    static auto& list =
        *new std::vector<StandInControl*>;  // outlives the services, which end with the program
    return list;
}

}  // namespace

StandInControl::StandInControl(std::string name) : name_(std::move(name)) { controls().push_back(this); }

StandInControl::~StandInControl() { std::erase(controls(), this); }

StandInControl* StandInControl::find(std::string_view name) {
    auto& list = controls();
    const auto found =
        std::find_if(list.rbegin(), list.rend(), [&](auto* control) { return control->name_ == name; });
    return found == list.rend() ? nullptr : *found;
}

}  // namespace platform
