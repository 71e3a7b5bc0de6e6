#include "platform/scene/binding.h"

#include "platform/base/log.h"
#include "platform/base/text.h"

namespace platform {

namespace {

const OperationInfo& operationOf(const ClassInfo& type, std::string_view name) {
    if (const OperationInfo* operation = type.operation(name)) return *operation;
    throw ValueError(concat(type.name(), " has no operation ", name));
}

void call(Component& component, const OperationInfo& operation, const Value& argument) {
    try {
        operation.call(component, argument);
    } catch (const std::exception& error) {
        const std::string origin = component.classInfo().name() + "." + operation.name;
        writeLog(LogLevel::error, concat(origin, " of ", component.object().name(), ": ", error.what()),
                 origin);
    }
}

Value readArgument(std::string_view text, Value::Kind kind) {
    switch (kind) {
        case Value::Kind::boolean:
            return FieldType<bool>::read(text, {});
        case Value::Kind::integer:
            return FieldType<int64_t>::read(text, {});
        case Value::Kind::number:
            return FieldType<double>::read(text, {});
        case Value::Kind::text:
            return text;
        default:
            throw ValueError(concat("takes no argument that can be written, found ", text));
    }
}

}  // namespace

Binding::Binding(Component& target, std::string_view operation, Value argument)
    : target(&target),
      operation(&operationOf(target.classInfo(), operation)),
      argument(std::move(argument)) {}

void Binding::invoke(const Value& value) const {
    Component* component = target.get();
    if (component && operation) call(*component, *operation, argument.isNone() ? value : argument);
}

void invoke(const Bindings& bindings, const Value& value) {
    const Bindings all = bindings;
    for (const Binding& binding : all) binding.invoke(value);
}

OperationCall OperationCall::read(std::string_view text) {
    const size_t open = std::min(text.find('('), text.size());
    const size_t dot = text.find('.');
    if (dot >= open) throw ValueError(concat("expected Class.Operation, found ", text));
    OperationCall call;
    call.type = ClassInfo::find(text.substr(0, dot));
    if (!call.type) throw ValueError(concat("there is no component class ", text.substr(0, dot)));
    call.operation = &operationOf(*call.type, text.substr(dot + 1, open - dot - 1));
    if (open == text.size()) return call;
    if (!text.ends_with(')')) throw ValueError(concat("the argument is not closed in ", text));
    const std::string_view argument = text.substr(open + 1, text.size() - open - 2);
    if (!argument.empty()) call.argument = readArgument(argument, call.operation->argument);
    return call;
}

void OperationCall::invoke(Object& object) const {
    if (Component* const target = object.find(*type))
        call(*target, operationOf(target->classInfo(), operation->name), argument);
    else
        logWarning(object.name(), " has no ", type->name(), " for ", operation->name);
}

bool callOperation(Object& object, std::string_view component, std::string_view operation,
                   const Value& argument) {
    const ClassInfo* type = ClassInfo::find(component);
    Component* target = type ? object.find(*type) : nullptr;
    const OperationInfo* found = target ? target->classInfo().operation(operation) : nullptr;
    if (!found) {
        logWarning(object.name(), " has no operation ", component, ".", operation);
        return false;
    }
    call(*target, *found, argument);
    return true;
}

Value FieldType<Binding>::toValue(const Binding& binding) {
    return ValueMap{{"target", binding.target},
                    {"operation", binding.operation ? binding.operation->name : std::string()},
                    {"argument", binding.argument}};
}

Binding FieldType<Binding>::fromValue(const Value& value) {
    const Value* target = value.find("target");
    const Value* operation = value.find("operation");
    const Value* argument = value.find("argument");
    Component* component = target ? target->asComponent() : nullptr;
    if (!component || !operation) return {};
    return Binding(*component, operation->asText(), argument ? *argument : Value());
}

Binding FieldType<Binding>::read(std::string_view text, const TextContext& context) {
    const size_t colon = text.find(':');
    if (colon == text.npos) throw ValueError(concat("expected @Path:Class.Operation, found ", text));
    const OperationCall call = OperationCall::read(text.substr(colon + 1));
    return Binding(context.component(text.substr(0, colon), *call.type), call.operation->name, call.argument);
}

void FieldType<Binding>::relink(Binding& binding, const Relink& relink) {
    if (Component* target = binding.target.get()) binding.target = static_cast<Component*>(relink(target));
}

}  // namespace platform
