// One value of any kind that the game passes around without knowing it: payloads of events, saved state of
// board pieces, fields of components. Reading it as a wrong kind throws ValueError, which names both kinds;
// whole numbers, enumerations and fractions read as one another. Small values don't touch the heap.
#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "platform/assets/asset.h"
#include "platform/base/geometry.h"
#include "platform/scene/handle.h"

namespace platform {

class Object;
class Component;
class Value;

struct ValueError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// A record that several holders share, kept with its type.
class SharedRecord {
  public:
    SharedRecord() = default;
    template <class T>
    explicit SharedRecord(std::shared_ptr<T> record) : record_(std::move(record)), type_(&typeid(T)) {}

    // None when it holds another type.
    template <class T>
    std::shared_ptr<T> as() const {
        return type_ && *type_ == typeid(T) ? std::static_pointer_cast<T>(record_) : nullptr;
    }
    bool operator==(const SharedRecord& other) const { return record_ == other.record_; }

  private:
    std::shared_ptr<void> record_;
    const std::type_info* type_ = nullptr;
};

using ValueList = std::vector<Value>;
// Keeps the order in which keys were added.
using ValueMap = std::vector<std::pair<std::string, Value>>;
using Callback = std::function<void()>;

class Value {
  public:
    enum class Kind {
        none,
        boolean,
        integer,
        number,
        text,
        vector2,
        vector3,
        color,
        list,
        map,
        object,
        component,
        asset,
        record,
        callback
    };

    Value() = default;
    Value(std::nullptr_t) {}
    Value(bool value) : data_(value) {}
    template <class T, std::enable_if_t<
                           (std::is_integral_v<T> || std::is_enum_v<T>)&&!std::is_same_v<T, bool>, int> = 0>
    Value(T value) : data_(int64_t(value)) {}
    template <class T, std::enable_if_t<std::is_floating_point_v<T>, int> = 0>
    Value(T value) : data_(double(value)) {}
    Value(const char* text) : data_(std::string(text)) {}
    Value(std::string_view text) : data_(std::string(text)) {}
    Value(std::string text) : data_(std::move(text)) {}
    Value(Vec2 v) : data_(v) {}
    Value(Vec3 v) : data_(v) {}
    Value(Color c) : data_(c) {}
    Value(ValueList list) : data_(std::make_shared<ValueList>(std::move(list))) {}
    Value(ValueMap map) : data_(std::make_shared<ValueMap>(std::move(map))) {}
    Value(Ref<Object> object) : data_(object) {}
    Value(Ref<Component> component) : data_(component) {}
    Value(const Object* object);
    Value(const Component* component);
    template <class T>
    Value(const Ref<T>& component) : data_(Ref<Component>(component)) {}
    Value(AnyAsset asset) : data_(asset) {}
    template <class T>
    Value(const std::shared_ptr<T>& record) : data_(SharedRecord(record)) {}
    Value(SharedRecord record) : data_(std::move(record)) {}
    Value(Callback callback) : data_(std::make_shared<Callback>(std::move(callback))) {}

    Kind kind() const { return Kind(data_.index()); }
    bool isNone() const { return kind() == Kind::none; }
    bool isNumber() const {
        return kind() == Kind::integer || kind() == Kind::number || kind() == Kind::boolean;
    }

    bool asBool() const;
    int asInt() const { return int(asInt64()); }
    int64_t asInt64() const;
    float asFloat() const { return float(asDouble()); }
    double asDouble() const;
    const std::string& asText() const;
    Vec2 asVec2() const;
    Vec3 asVec3() const;  // a 2D vector reads with z = 0
    Color asColor() const;
    const ValueList& asList() const;
    const ValueMap& asMap() const;
    Object* asObject() const;        // may be none; a component gives its object
    Component* asComponent() const;  // may be none
    AnyAsset asAsset() const;
    const Callback& asCallback() const;
    const SharedRecord& asRecord() const;

    template <class E, std::enable_if_t<std::is_enum_v<E>, int> = 0>
    E as() const {
        return E(asInt64());
    }
    // A component of class T, or none.
    template <class T, std::enable_if_t<std::is_base_of_v<Component, T>, int> = 0>
    T* as() const;
    // A shared record of type T, or none.
    template <class T, std::enable_if_t<!std::is_enum_v<T> && !std::is_base_of_v<Component, T>, int> = 0>
    std::shared_ptr<T> as() const {
        return asRecord().as<T>();
    }

    // Member of a map, or none.
    const Value* find(std::string_view key) const;
    bool operator==(const Value& other) const;

  private:
    std::variant<std::monostate, bool, int64_t, double, std::string, Vec2, Vec3, Color,
                 std::shared_ptr<ValueList>, std::shared_ptr<ValueMap>, Ref<Object>, Ref<Component>, AnyAsset,
                 SharedRecord, std::shared_ptr<Callback>>
        data_;
};

std::string_view kindName(Value::Kind kind);

}  // namespace platform
