// Reads state machines from XML: files of content/machines, and those written inside a component.
#include <algorithm>
#include <pugixml.hpp>
#include <unordered_map>

#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/motion/clip_reader.h"
#include "platform/motion/state_machine.h"
#include "platform/scene/content_check.h"
#include "platform/storage/files.h"

namespace platform {

namespace {

template <class List>
int indexOf(const List& list, std::string_view name, const auto& nameOf) {
    const auto found =
        std::find_if(list.begin(), list.end(), [&](const auto& e) { return nameOf(e) == name; });
    return found == list.end() ? -1 : int(found - list.begin());
}

class MachineReader {
  public:
    explicit MachineReader(const ClipFaults& faults) : faults_(faults) {}

    std::shared_ptr<const Machine> read(const pugi::xml_node& node) {
        checkAttributes(node, {"parameters"}, faults_);
        checkElements(node, {"state", "go", "layer"}, faults_);
        attempt(node, [&] { readParameters(node.attribute("parameters").value()); });
        if (node.child("state")) readLayer(node);
        for (const pugi::xml_node& layer : node.children("layer")) {
            checkElements(layer, {"state", "go"}, faults_);
            readLayer(layer);
        }
        if (machine_->layers.empty()) faults_(node, "has no states");
        return machine_;
    }

  private:
    template <class Do>
    void attempt(const pugi::xml_node& node, Do act) {
        try {
            act();
        } catch (const ValueError& error) {
            faults_(node, error.what());
        }
    }

    // "open=false; lev=0; beHit": what begins as true or false, numbers, triggers.
    void readParameters(std::string_view text) {
        for (const std::string_view part : split(text, ';')) {
            const size_t equals = part.find('=');
            Machine::Parameter parameter{std::string(trim(part.substr(0, equals))), Machine::Kind::trigger,
                                         0};
            if (parameter.name.empty()) continue;
            if (equals != part.npos) {
                const std::string_view value = trim(part.substr(equals + 1));
                const bool isBool = value == "true" || value == "false";
                parameter.kind = isBool ? Machine::Kind::boolean : Machine::Kind::number;
                parameter.value = isBool ? float(value == "true") : float(detail::readNumber(value));
            }
            machine_->parameters.push_back(std::move(parameter));
        }
    }

    void readLayer(const pugi::xml_node& node) {
        Machine::Layer& layer = machine_->layers.emplace_back();
        for (const pugi::xml_node& child : node.children("state"))
            attempt(child, [&] { layer.states.push_back(readState(child)); });
        for (const pugi::xml_node& child : node.children("go"))
            attempt(child, [&] { layer.transitions.push_back(readTransition(child, layer)); });
    }

    Machine::State readState(const pugi::xml_node& node) {
        checkAttributes(node, {"name", "clip", "speed", "enter", "leave"}, faults_);
        checkElements(node, {"clip"}, faults_);
        const std::string_view name = node.attribute("name").value();
        if (name.empty()) throw ValueError("needs a name");
        std::string_view clip = node.attribute("clip").value();
        if (clip.empty() && Clips::shared().has(ClipName(name))) clip = name;
        Machine::State state;
        if (const pugi::xml_node inner = node.child("clip"))
            state.clip.clip = readClip(inner, faults_);
        else if (!clip.empty())
            state.clip = FieldType<NamedClip>::read(clip, {});
        else
            state.clip.clip = std::make_shared<Clip>();
        state.clipName = std::exchange(state.clip.name, std::string(name));
        state.clip.speed = numberAttribute(node, "speed", 1);
        state.enter = readCalls(node.attribute("enter").value());
        state.leave = readCalls(node.attribute("leave").value());
        return state;
    }

    static std::vector<OperationCall> readCalls(std::string_view text) {
        std::vector<OperationCall> calls;
        for (const std::string_view call : split(text, ';'))
            if (!trim(call).empty()) calls.push_back(OperationCall::read(trim(call)));
        return calls;
    }

    Machine::Transition readTransition(const pugi::xml_node& node, const Machine::Layer& layer) {
        checkAttributes(node, {"from", "to", "if", "at", "blend"}, faults_);
        const auto stateNamed = [&](std::string_view name) {
            const int state =
                indexOf(layer.states, name, [](const Machine::State& s) { return s.clip.name; });
            if (state < 0) throw ValueError(concat("there is no state \"", name, "\""));
            return state;
        };
        Machine::Transition transition{};
        const std::string_view from = node.attribute("from").value();
        transition.from = from.empty() ? -1 : stateNamed(from);
        transition.to = stateNamed(node.attribute("to").value());
        transition.conditions = readConditions(node.attribute("if").value());
        const std::string_view at =
            node.attribute("at").as_string(transition.conditions.empty() ? "end" : "0");
        transition.at = at == "end" ? 1 : float(detail::readNumber(at));
        transition.blend = numberAttribute(node, "blend");
        return transition;
    }

    // "open and lev > 2 and !hit"
    std::vector<Machine::Condition> readConditions(std::string_view text) {
        constexpr std::string_view word = " and ";
        std::vector<Machine::Condition> conditions;
        while (!trim(text).empty()) {
            const size_t end = text.find(word);
            conditions.push_back(readCondition(trim(text.substr(0, end))));
            text = end == text.npos ? std::string_view() : text.substr(end + word.size());
        }
        return conditions;
    }

    Machine::Condition readCondition(std::string_view text) {
        using Test = Machine::Test;
        constexpr std::pair<std::string_view, Test> signs[] = {{"==", Test::equal},  {"!=", Test::unequal},
                                                               {"<=", Test::atMost}, {">=", Test::atLeast},
                                                               {"<", Test::less},    {">", Test::greater}};
        for (const auto& [sign, test] : signs)
            if (const size_t at = text.find(sign); at != text.npos)
                return {parameterNamed(trim(text.substr(0, at))), test,
                        float(detail::readNumber(trim(text.substr(at + sign.size()))))};
        if (text.starts_with('!')) return {parameterNamed(trim(text.substr(1))), Test::equal, 0};
        return {parameterNamed(text), Test::unequal, 0};
    }

    int parameterNamed(std::string_view name) {
        const int parameter =
            indexOf(machine_->parameters, name, [](const Machine::Parameter& p) { return p.name; });
        if (parameter < 0) throw ValueError(concat("there is no parameter \"", name, "\""));
        return parameter;
    }

    const ClipFaults& faults_;
    std::shared_ptr<Machine> machine_ = std::make_shared<Machine>();
};

// By interned name; one that couldn't be read stays none, so that it is reported once.
std::unordered_map<uint32_t, std::shared_ptr<const Machine>>& machines() {
    static auto* const all = new std::unordered_map<uint32_t, std::shared_ptr<const Machine>>;
    return *all;
}

std::shared_ptr<const Machine> findMachine(std::string_view name) {
    const auto [entry, fresh] = machines().try_emplace(internName(name));
    if (!fresh) return entry->second;
    const std::string file = concat("machines/", name, ".xml");
    if (const auto text = Files::shared().readApplicationFile(file))
        readMotionFile(file, *text, "machine", [&](const pugi::xml_node& node, const ClipFaults& faults) {
            entry->second = MachineReader(faults).read(node);
        });
    return entry->second;
}

const ContentCheck files([](std::span<const WrittenField>) {
    for (const std::string& name : motionFilesIn("machines")) findMachine(name);
});

}  // namespace

std::shared_ptr<const Machine> FieldType<std::shared_ptr<const Machine>>::read(std::string_view text,
                                                                               const TextContext&) {
    std::shared_ptr<const Machine> machine;
    if (!text.starts_with('<')) {
        machine = findMachine(text);
        if (!machine) throw ValueError(concat("there is no state machine ", text));
        return machine;
    }
    readMotionElements(text, [&](const pugi::xml_node& node, const ClipFaults& faults) {
        if (std::string_view(node.name()) != "machine") return faults(node, "expected <machine>");
        machine = MachineReader(faults).read(node);
    });
    return machine;
}

}  // namespace platform
