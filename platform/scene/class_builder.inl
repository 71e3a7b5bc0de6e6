// Template members of ClassBuilder.
#pragma once

namespace platform {

namespace detail {

template <class M>
void relinkField(M& value, const Relink& relink) {
    if constexpr (requires { FieldType<M>::relink(value, relink); }) FieldType<M>::relink(value, relink);
}

template <class M>
FieldInfo fieldInfo(std::string_view name, Choices choices) {
    using Type = FieldType<M>;
    FieldInfo info;
    info.name = name;
    info.kind = Type::kind;
    info.isList = requires { Type::isList; };
    if constexpr (requires { Type::assetKind; }) info.asset = Type::assetKind;
    if constexpr (requires { Type::target(); }) info.component = &Type::target;
    if constexpr (requires { Type::Element::assetKind; }) info.asset = Type::Element::assetKind;
    if constexpr (requires { Type::Element::target(); }) info.component = &Type::Element::target;
    info.choices = std::move(choices);
    return info;
}

// Reads a field's text with the words that its description allows.
template <class M>
M readField(std::string_view text, const TextContext& context, const Choices& choices) {
    TextContext own = context;
    own.choices = &choices;
    return FieldType<M>::read(text, own);
}

}  // namespace detail

template <class T>
template <class C, class M>
ClassBuilder<T>& ClassBuilder<T>::field(std::string_view name, M C::*member, Choices choices) {
    static_assert(std::is_base_of_v<C, T>);
    FieldInfo info = detail::fieldInfo<M>(name, choices);
    info.get = [member](const Component& c) {
        return FieldType<M>::toValue(static_cast<const T&>(c).*member);
    };
    info.set = [member](Component& c, const Value& value) {
        static_cast<T&>(c).*member = FieldType<M>::fromValue(value);
    };
    info.read = [member, choices = std::move(choices)](Component& c, std::string_view text,
                                                       const TextContext& context) {
        static_cast<T&>(c).*member = detail::readField<M>(text, context, choices);
    };
    info.copy = [member](const Component& from, Component& to, const Relink& relink) {
        M& value = static_cast<T&>(to).*member;
        value = static_cast<const T&>(from).*member;
        detail::relinkField(value, relink);
    };
    info_.add(std::move(info));
    return *this;
}

template <class T>
template <class Get, class Set>
ClassBuilder<T>& ClassBuilder<T>::property(std::string_view name, Get get, Set set, Choices choices) {
    using M = std::decay_t<std::invoke_result_t<Get, const T&>>;
    FieldInfo info = detail::fieldInfo<M>(name, choices);
    info.get = [get](const Component& c) {
        return FieldType<M>::toValue(std::invoke(get, static_cast<const T&>(c)));
    };
    info.set = [set](Component& c, const Value& value) {
        std::invoke(set, static_cast<T&>(c), FieldType<M>::fromValue(value));
    };
    info.read = [set, choices = std::move(choices)](Component& c, std::string_view text,
                                                    const TextContext& context) {
        std::invoke(set, static_cast<T&>(c), detail::readField<M>(text, context, choices));
    };
    info.copy = [get, set](const Component& from, Component& to, const Relink& relink) {
        M value = std::invoke(get, static_cast<const T&>(from));
        detail::relinkField(value, relink);
        std::invoke(set, static_cast<T&>(to), std::move(value));
    };
    info_.add(std::move(info));
    return *this;
}

template <class T>
template <class C, class M>
ClassBuilder<T>& ClassBuilder<T>::cloned(M C::*member) {
    FieldInfo info;
    info.copy = [member](const Component& from, Component& to, const Relink& relink) {
        M& value = static_cast<T&>(to).*member;
        value = static_cast<const T&>(from).*member;
        detail::relinkField(value, relink);
    };
    info_.fields_.push_back(std::move(info));
    return *this;
}

template <class T>
template <class C>
ClassBuilder<T>& ClassBuilder<T>::operation(std::string_view name, void (C::*method)()) {
    OperationInfo info;
    info.name = name;
    info.call = [method](Component& c, const Value&) { (static_cast<T&>(c).*method)(); };
    info_.operations_.push_back(std::move(info));
    return *this;
}

template <class T>
template <class C, class Argument>
ClassBuilder<T>& ClassBuilder<T>::operation(std::string_view name, void (C::*method)(Argument)) {
    using Plain = std::decay_t<Argument>;
    // A text that the method only views is read like any other.
    using M = std::conditional_t<std::is_same_v<Plain, std::string_view>, std::string, Plain>;
    OperationInfo info;
    info.name = name;
    info.argument = FieldType<M>::kind;
    info.call = [method](Component& c, const Value& value) {
        (static_cast<T&>(c).*method)(FieldType<M>::fromValue(value));
    };
    info_.operations_.push_back(std::move(info));
    return *this;
}

template <class T>
const ClassInfo& ClassBuilder<T>::build(const char* name, const ClassInfo* base, uint32_t calls,
                                        void (*describe)(ClassBuilder&)) {
    ClassInfo& info = *new ClassInfo;  // lives as long as the program
    info.enroll(name, base, calls);
    if constexpr (!std::is_abstract_v<T>) info.make_ = []() -> Component* { return new T; };
    ClassBuilder builder(info);
    describe(builder);
    info.finish();
    return info;
}

}  // namespace platform
