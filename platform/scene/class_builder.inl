// Template members of ClassBuilder. They are compiled anew for each described member of each class, so they
// only take types off; the work is in class_info.cpp.
#pragma once

namespace platform {

template <class T>
template <class C, class M>
ClassBuilder<T>& ClassBuilder<T>::field(std::string_view name, M C::*member) {
    M T::*const own = member;
    addField(name, fieldOperations<M>(), &find<M>, std::bit_cast<MemberBits>(own));
    return *this;
}

template <class T>
template <class C, class M>
ClassBuilder<T>& ClassBuilder<T>::field(std::string_view name, M C::*member, Choices choices) {
    field(name, member);
    allow(std::move(choices));
    return *this;
}

template <class T>
template <class C, class Part, class M>
ClassBuilder<T>& ClassBuilder<T>::field(std::string_view name, Part C::*part, M Part::*member) {
    Part T::*const own = part;
    return field(name,
                 std::bit_cast<M T::*>(std::bit_cast<MemberBits>(own) + std::bit_cast<MemberBits>(member)));
}

template <class T>
template <class Get, class Set>
ClassBuilder<T>& ClassBuilder<T>::property(std::string_view name, Get get, Set set) {
    using M = std::decay_t<std::invoke_result_t<Get, const T&>>;
    addProperty(
        name, fieldOperations<M>(),
        [get](const Component& c) {
            return FieldType<M>::toValue(std::invoke(get, static_cast<const T&>(c)));
        },
        [set](Component& c, const Value& value) {
            std::invoke(set, static_cast<T&>(c), FieldType<M>::fromValue(value));
        });
    return *this;
}

template <class T>
template <class C, class M>
ClassBuilder<T>& ClassBuilder<T>::cloned(M C::*member) {
    static constexpr FieldOperations copies{.copy = &copyMember<M>};
    M T::*const own = member;
    addField({}, copies, &find<M>, std::bit_cast<MemberBits>(own));
    return *this;
}

template <class T>
template <class C>
ClassBuilder<T>& ClassBuilder<T>::operation(std::string_view name, void (C::*method)()) {
    using Method = void (T::*)();
    const Call call = [](Component& c, const MethodBits& bits, const Value&) {
        (static_cast<T&>(c).*std::bit_cast<Method>(bits))();
    };
    addOperation(name, Value::Kind::none, call, std::bit_cast<MethodBits>(Method(method)));
    return *this;
}

template <class T>
template <class C, class Argument>
ClassBuilder<T>& ClassBuilder<T>::operation(std::string_view name, void (C::*method)(Argument)) {
    using Method = void (T::*)(Argument);
    using Plain = std::decay_t<Argument>;
    // A text that the method only views is read like any other.
    using M = std::conditional_t<std::is_same_v<Plain, std::string_view>, std::string, Plain>;
    const Call call = [](Component& c, const MethodBits& bits, const Value& value) {
        (static_cast<T&>(c).*std::bit_cast<Method>(bits))(FieldType<M>::fromValue(value));
    };
    addOperation(name, FieldType<M>::kind, call, std::bit_cast<MethodBits>(Method(method)));
    return *this;
}

template <class T>
const ClassInfo& ClassBuilder<T>::build(const char* name, const ClassInfo* base, uint32_t calls,
                                        void (*describe)(ClassBuilder&)) {
    Component* (*make)() = nullptr;
    if constexpr (!std::is_abstract_v<T>) make = []() -> Component* { return new T; };
    ClassBuilder builder(enroll(name, base, calls, make));
    describe(builder);
    builder.finish();
    return builder.info_;
}

}  // namespace platform
