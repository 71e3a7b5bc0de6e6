// What a button, toggle, slider or clip event does: an operation of one component, called with an argument
// that the template wrote or with the value that the caller passes on. Components hold them as described
// fields of type Bindings, which templates write as one text; the path is that of the object from the one
// that holds it:
//
//   <Button click="@Panel:Popup.Close; @.:LevelButton.Press(3)"/>
#pragma once

#include <string_view>
#include <vector>

#include "platform/scene/object.h"

namespace platform {

struct Binding {
    Ref<Component> target;
    const OperationInfo* operation = nullptr;
    Value argument;

    Binding() = default;
    // Throws ValueError when the component has no such operation.
    Binding(Component& target, std::string_view operation, Value argument = {});

    // Calls the operation with its own argument, else with `value` if it takes one. Does nothing when the
    // target is gone; an exception is logged and ends here.
    void invoke(const Value& value = {}) const;
};

using Bindings = std::vector<Binding>;

// All of them in order, also when one of them changes the list.
void invoke(const Bindings& bindings, const Value& value = {});

// An operation by its names alone, for data that serves many objects, such as events in clips.
struct OperationCall {
    const ClassInfo* type = nullptr;
    const OperationInfo* operation = nullptr;
    Value argument;

    static OperationCall read(std::string_view text);  // "LevelButton.Press(3)"; throws ValueError
    // On the object's first component of that class; one log line when there is none.
    void invoke(Object& object) const;
};

// The same for callers that have the names. False, with one log line, when there is no such operation.
bool callOperation(Object& object, std::string_view component, std::string_view operation,
                   const Value& argument = {});

template <>
struct FieldType<Binding> {
    static constexpr Value::Kind kind = Value::Kind::map;
    static Value toValue(const Binding& binding);
    static Binding fromValue(const Value& value);
    static Binding read(std::string_view text, const TextContext& context);
    static void relink(Binding& binding, const Relink& relink);
};

}  // namespace platform
