// One description of each component class: its fields by name and type, its operations by name, its base.
// Template files, cloning, bindings of buttons and clip events, and the content check all read it.
//
//   class LevelButton : public Component {            // header
//       COMPONENT(LevelButton, Component)
//     public:
//       int level = 0;
//       void press();
//   };
//   DESCRIBE(LevelButton) {                           // source file
//       c.field("level", &LevelButton::level);
//       c.operation("Press", &LevelButton::press);
//   }
#pragma once

#include <array>
#include <bit>
#include <cstddef>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/field_types.h"

namespace platform {

class Component;
class ClassInfo;

// Which of the repeated calls a class wants; worked out from what it overrides.
enum CallMask : uint32_t {
    callsUpdate = 1,
    callsFixedUpdate = 2,
    callsLateUpdate = 4,
    callsPause = 8,
    callsQuit = 16,
    callsFocus = 32,
    callsSceneLoaded = 64,
};

// Pointers to members and methods, kept without their type.
using MemberBits = std::ptrdiff_t;
using MethodBits = std::array<std::ptrdiff_t, 2>;

class FieldInfo {
  public:
    std::string name;  // empty for run-time state that only clones take over
    Choices choices;   // for enumerations: the words a template may write

    Value::Kind kind() const { return type_->kind; }  // of one element, for lists
    bool isList() const { return type_->isList; }
    AssetKind asset() const { return type_->asset; }

    Value get(const Component& component) const;
    // These two throw ValueError.
    void set(Component& component, const Value& value) const;
    void read(Component& component, std::string_view text, const TextContext& context) const;
    void copy(const Component& from, Component& to, const Relink& relink) const;

  private:
    friend class ClassDescription;

    const FieldOperations* type_ = nullptr;
    // A member: a pointer to it, as bits, and what finds it in a component by that.
    void* (*find_)(Component&, MemberBits) = nullptr;
    MemberBits member_{};
    // Or a property.
    std::function<Value(const Component&)> getter_;
    std::function<void(Component&, const Value&)> setter_;
};

class OperationInfo {
  public:
    std::string name;
    Value::Kind argument = Value::Kind::none;  // none, text, integer or number

    void call(Component& component, const Value& value) const { call_(component, method_, value); }

  private:
    friend class ClassDescription;

    void (*call_)(Component&, const MethodBits&, const Value&) = nullptr;
    MethodBits method_{};
};

class ClassInfo {
  public:
    const std::string& name() const { return name_; }
    const ClassInfo* base() const { return base_; }
    bool isA(const ClassInfo& other) const {
        return other.depth_ <= depth_ && ancestors_[other.depth_] == &other;
    }
    uint32_t calls() const { return calls_; }
    bool isAbstract() const { return !make_; }
    Component* make() const { return make_(); }

    // These look through the bases too; none when there is no such name.
    const FieldInfo* field(std::string_view name) const;
    const OperationInfo* operation(std::string_view name) const;
    // Everything that clones take over, bases first.
    const std::vector<const FieldInfo*>& copiedFields() const { return copied_; }
    // Of this class alone, in the order of the description.
    const std::vector<FieldInfo>& ownFields() const { return fields_; }
    const std::vector<OperationInfo>& ownOperations() const { return operations_; }

    static const ClassInfo* find(std::string_view name);
    static std::vector<const ClassInfo*> all();

  private:
    friend class ClassDescription;

    void add(FieldInfo field);

    std::string name_;
    const ClassInfo* base_ = nullptr;
    int depth_ = 0;
    std::vector<const ClassInfo*> ancestors_;  // from Component down to this class
    uint32_t calls_ = 0;
    Component* (*make_)() = nullptr;
    std::vector<FieldInfo> fields_;
    std::vector<const FieldInfo*> copied_;
    std::vector<OperationInfo> operations_;
};

// What all builders share: a class's description without its type.
class ClassDescription {
  protected:
    using Find = void* (*)(Component&, MemberBits);
    using Call = void (*)(Component&, const MethodBits&, const Value&);
    using Getter = std::function<Value(const Component&)>;
    using Setter = std::function<void(Component&, const Value&)>;

    explicit ClassDescription(ClassInfo& info) : info_(info) {}
    static ClassInfo& enroll(const char* name, const ClassInfo* base, uint32_t calls, Component* (*make)());
    void finish();

    void addField(std::string_view name, const FieldOperations& type, Find find, MemberBits member);
    void addProperty(std::string_view name, const FieldOperations& type, Getter getter, Setter setter);
    void addOperation(std::string_view name, Value::Kind argument, Call call, const MethodBits& method);
    void allow(Choices choices);  // in the field added last

    ClassInfo& info_;
};

// Handed to DESCRIBE as `c`. Members may be of these types: bool, whole numbers, enumerations, fractions,
// text, Vec2, Vec3, Color, Ref<Object>, Ref of a component class, assets, Binding, and std::vector of any of
// them; platform/scene/field_types.h says how others take part.
template <class T>
class ClassBuilder : private ClassDescription {
  public:
    // Written in templates under this name, copied to clones.
    template <class C, class M>
    ClassBuilder& field(std::string_view name, M C::*member);
    // An enumeration whose values templates write as words.
    template <class C, class M>
    ClassBuilder& field(std::string_view name, M C::*member, Choices choices);
    // What a member of the component has: field("picture", &Jewel::look, &JewelLook::picture).
    template <class C, class Part, class M>
    ClassBuilder& field(std::string_view name, Part C::*part, M Part::*member);
    // A property that acts when it is set: member functions, or functions that take the component first.
    // Copied to clones through both.
    template <class Get, class Set>
    ClassBuilder& property(std::string_view name, Get get, Set set);
    // Run-time state that a clone of a live object needs; templates can't set it. Any type that copies.
    template <class C, class M>
    ClassBuilder& cloned(M C::*member);
    // Called by buttons, toggles, sliders and clip events: no argument, or one truth value, text, whole
    // number or fraction.
    template <class C>
    ClassBuilder& operation(std::string_view name, void (C::*method)());
    template <class C, class Argument>
    ClassBuilder& operation(std::string_view name, void (C::*method)(Argument));

    // For the macros only.
    static const ClassInfo& build(const char* name, const ClassInfo* base, uint32_t calls,
                                  void (*describe)(ClassBuilder&));

  private:
    using ClassDescription::ClassDescription;
    template <class M>
    static void* find(Component& c, MemberBits member) {
        return &(static_cast<T&>(c).*std::bit_cast<M T::*>(member));
    }
};

}  // namespace platform

// Opens every component class; leaves the access at private.
#define COMPONENT(Class, BaseClass)                                                             \
  public:                                                                                       \
    using Base = BaseClass;                                                                     \
    static const ::platform::ClassInfo& staticClass();                                          \
    const ::platform::ClassInfo& classInfo() const override { return staticClass(); }           \
                                                                                                \
  private:                                                                                      \
    friend class ::platform::ClassBuilder<Class>;                                               \
    static void describe(::platform::ClassBuilder<Class>& c);                                   \
    template <class Member, class Plain>                                                        \
    static constexpr uint32_t callIf(Member, Plain, uint32_t bit) {                             \
        return std::is_same_v<Member, Plain> ? 0 : bit;                                         \
    }                                                                                           \
    static constexpr uint32_t wantedCalls() {                                                   \
        using C = ::platform::Component;                                                        \
        return callIf(&Class::onUpdate, &C::onUpdate, ::platform::callsUpdate) |                \
               callIf(&Class::onFixedUpdate, &C::onFixedUpdate, ::platform::callsFixedUpdate) | \
               callIf(&Class::onLateUpdate, &C::onLateUpdate, ::platform::callsLateUpdate) |    \
               callIf(&Class::onPause, &C::onPause, ::platform::callsPause) |                   \
               callIf(&Class::onQuit, &C::onQuit, ::platform::callsQuit) |                      \
               callIf(&Class::onFocus, &C::onFocus, ::platform::callsFocus) |                   \
               callIf(&Class::onSceneLoaded, &C::onSceneLoaded, ::platform::callsSceneLoaded);  \
    }

// Defines the class's description and makes it known by name, once, in its source file.
#define DESCRIBE(Class)                                                                    \
    const ::platform::ClassInfo& Class::staticClass() {                                    \
        static const ::platform::ClassInfo& info = ::platform::ClassBuilder<Class>::build( \
            #Class, &Class::Base::staticClass(), wantedCalls(), &Class::describe);         \
        return info;                                                                       \
    }                                                                                      \
    [[maybe_unused]] static const bool registered##Class = (Class::staticClass(), true);   \
    void Class::describe([[maybe_unused]] ::platform::ClassBuilder<Class>& c)

#include "platform/scene/class_builder.inl"
