// What every type of a described field can do: turn into a value and back, be read from the text of a
// template, and find its way in a clone. A type of its own becomes a field type by a specialisation beside it
// (see platform/scene/binding.h); one that only reads from text needs kind, toValue, fromValue and read.
#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/scene/value.h"

namespace platform {

class ClassInfo;

// Finds the copy of an object or component of the source tree inside the clone; others come back as they are.
using Relink = std::function<Entity*(Entity*)>;

// The words that templates write for the values of an enumeration.
using Choices = std::vector<std::pair<std::string, int64_t>>;

// Where a text of a template stands.
struct TextContext {
    Object* holder = nullptr;  // the object whose component has the field
    Object* root = nullptr;    // the topmost object of the template
    const Choices* choices = nullptr;

    // "@Body/Face" from the holder, "@." itself, "@.." its parent, "@/Body" from the root. Throws ValueError.
    Object& object(std::string_view path) const;
    Component& component(std::string_view path, const ClassInfo& type) const;
};

template <class T>
struct FieldType;

namespace detail {

int64_t readInteger(std::string_view text, const Choices* choices);
double readNumber(std::string_view text);
// Returns how many there are.
int readNumbers(std::string_view text, float* numbers, int least, int most);

}  // namespace detail

template <>
struct FieldType<bool> {
    static constexpr Value::Kind kind = Value::Kind::boolean;
    static Value toValue(bool value) { return value; }
    static bool fromValue(const Value& value) { return value.asBool(); }
    static bool read(std::string_view text, const TextContext&);
};

template <class T>
requires((std::integral<T> && !std::same_as<T, bool>) || std::is_enum_v<T>) struct FieldType<T> {
    static constexpr Value::Kind kind = Value::Kind::integer;
    static Value toValue(T value) { return value; }
    static T fromValue(const Value& value) { return T(value.asInt64()); }
    static T read(std::string_view text, const TextContext& context) {
        return T(detail::readInteger(text, context.choices));
    }
};

template <std::floating_point T>
struct FieldType<T> {
    static constexpr Value::Kind kind = Value::Kind::number;
    static Value toValue(T value) { return value; }
    static T fromValue(const Value& value) { return T(value.asDouble()); }
    static T read(std::string_view text, const TextContext&) { return T(detail::readNumber(text)); }
};

template <>
struct FieldType<std::string> {
    static constexpr Value::Kind kind = Value::Kind::text;
    static Value toValue(const std::string& value) { return value; }
    static std::string fromValue(const Value& value) { return value.asText(); }
    static std::string read(std::string_view text, const TextContext&) { return std::string(text); }
};

template <>
struct FieldType<Vec2> {
    static constexpr Value::Kind kind = Value::Kind::vector2;
    static Value toValue(Vec2 value) { return value; }
    static Vec2 fromValue(const Value& value) { return value.asVec2(); }
    static Vec2 read(std::string_view text, const TextContext&);  // "1.5 -2"
};

template <>
struct FieldType<Vec3> {
    static constexpr Value::Kind kind = Value::Kind::vector3;
    static Value toValue(Vec3 value) { return value; }
    static Vec3 fromValue(const Value& value) { return value.asVec3(); }
    static Vec3 read(std::string_view text, const TextContext&);  // "1.5 -2" or "1.5 -2 3"
};

template <>
struct FieldType<Color> {
    static constexpr Value::Kind kind = Value::Kind::color;
    static Value toValue(Color value) { return value; }
    static Color fromValue(const Value& value) { return value.asColor(); }
    static Color read(std::string_view text, const TextContext&);  // "#ff8800", "#ff880080", "1 0.5 0 0.5"
};

template <AssetKind asset>
struct FieldType<Asset<asset>> {
    static constexpr Value::Kind kind = Value::Kind::asset;
    static constexpr AssetKind assetKind = asset;
    static Value toValue(Asset<asset> value) { return AnyAsset(value); }
    static Asset<asset> fromValue(const Value& value) { return value.asAsset().as<asset>(); }
    static Asset<asset> read(std::string_view text, const TextContext&) { return Asset<asset>(text); }
};

template <>
struct FieldType<Ref<Object>> {
    static constexpr Value::Kind kind = Value::Kind::object;
    static Value toValue(Ref<Object> value) { return value; }
    static Ref<Object> fromValue(const Value& value);
    static Ref<Object> read(std::string_view text, const TextContext& context);
    static void relink(Ref<Object>& value, const Relink& relink);
};

template <class T>
requires std::derived_from<T, Component>
struct FieldType<Ref<T>> {
    static constexpr Value::Kind kind = Value::Kind::component;
    static const ClassInfo& target() { return T::staticClass(); }
    static Value toValue(const Ref<T>& value) { return value; }
    static Ref<T> fromValue(const Value& value) { return value.as<T>(); }
    static Ref<T> read(std::string_view text, const TextContext& context) {
        if (text.empty()) return {};
        return static_cast<T*>(&context.component(text, target()));
    }
    static void relink(Ref<T>& value, const Relink& relink) {
        if (T* found = value.get()) value = static_cast<T*>(relink(found));
    }
};

// Lists; templates separate their elements by ';'.
template <class T>
struct FieldType<std::vector<T>> {
    using Element = FieldType<T>;
    static constexpr Value::Kind kind = Element::kind;
    static constexpr bool isList = true;
    static Value toValue(const std::vector<T>& list) {
        ValueList values;
        for (const auto& element : list) values.push_back(Element::toValue(element));
        return values;
    }
    static std::vector<T> fromValue(const Value& value) {
        std::vector<T> list;
        for (const Value& element : value.asList()) list.push_back(Element::fromValue(element));
        return list;
    }
    static std::vector<T> read(std::string_view text, const TextContext& context) {
        std::vector<T> list;
        while (!text.empty()) {
            const size_t end = text.find(';');
            std::string_view element = text.substr(0, end);
            while (element.starts_with(' ')) element.remove_prefix(1);
            while (element.ends_with(' ')) element.remove_suffix(1);
            list.push_back(Element::read(element, context));
            text = end == text.npos ? std::string_view() : text.substr(end + 1);
        }
        return list;
    }
    static void relink(std::vector<T>& list, const Relink& relink) {
        if constexpr (requires(T & element) { Element::relink(element, relink); })
            for (T& element : list) Element::relink(element, relink);
    }
};

// What the descriptions of all classes share about one type of field; members come as plain pointers. Of a
// type that only clones take over, there is nothing but `copy`.
struct FieldOperations {
    Value::Kind kind = Value::Kind::none;  // of one element, for lists
    bool isList = false;
    AssetKind asset = AssetKind::none;
    Value (*get)(const void* member) = nullptr;
    void (*set)(void* member, const Value&) = nullptr;                                // throws ValueError
    void (*read)(void* member, std::string_view text, const TextContext&) = nullptr;  // the same
    Value (*parse)(std::string_view text, const TextContext&) = nullptr;              // the same
    void (*copy)(const void* from, void* to, const Relink&) = nullptr;
};

// Every source file that describes a class uses these: they stay out of line, and those for common types are
// made once, in class_info.cpp.
template <class M>
const FieldOperations& fieldOperations();
template <class M>
void copyMember(const void* from, void* to, const Relink& relink);

template <class M>
void copyMember(const void* from, void* to, const Relink& relink) {
    M& value = *static_cast<M*>(to);
    value = *static_cast<const M*>(from);
    if constexpr (requires { FieldType<M>::relink(value, relink); }) FieldType<M>::relink(value, relink);
}

template <class M>
const FieldOperations& fieldOperations() {
    using Type = FieldType<M>;
    static constexpr FieldOperations operations = [] {
        FieldOperations made;
        made.kind = Type::kind;
        made.isList = requires { Type::isList; };
        if constexpr (requires { Type::assetKind; }) made.asset = Type::assetKind;
        if constexpr (requires { Type::Element::assetKind; }) made.asset = Type::Element::assetKind;
        made.get = [](const void* member) { return Type::toValue(*static_cast<const M*>(member)); };
        made.set = [](void* member, const Value& value) {
            *static_cast<M*>(member) = Type::fromValue(value);
        };
        made.read = [](void* member, std::string_view text, const TextContext& context) {
            *static_cast<M*>(member) = Type::read(text, context);
        };
        made.parse = [](std::string_view text, const TextContext& context) {
            return Type::toValue(Type::read(text, context));
        };
        made.copy = &copyMember<M>;
        return made;
    }();
    return operations;
}

extern template const FieldOperations& fieldOperations<bool>();
extern template const FieldOperations& fieldOperations<int>();
extern template const FieldOperations& fieldOperations<float>();
extern template const FieldOperations& fieldOperations<std::string>();
extern template const FieldOperations& fieldOperations<Vec2>();
extern template const FieldOperations& fieldOperations<Color>();
extern template const FieldOperations& fieldOperations<Picture>();
extern template const FieldOperations& fieldOperations<Template>();
extern template const FieldOperations& fieldOperations<Ref<Object>>();
extern template const FieldOperations& fieldOperations<std::vector<Ref<Object>>>();
extern template const FieldOperations& fieldOperations<std::vector<Picture>>();

}  // namespace platform
