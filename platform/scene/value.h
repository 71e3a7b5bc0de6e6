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

    // Out of line, since every source file of the game makes and copies values.
    Value() noexcept;
    Value(const Value& other);
    Value(Value&& other) noexcept;
    Value& operator=(const Value& other);
    Value& operator=(Value&& other) noexcept;
    ~Value();

    Value(std::nullptr_t) : Value() {}
    Value(bool value);
    Value(int64_t value);
    Value(double value);
    template <class T, std::enable_if_t<std::is_integral_v<T> || std::is_enum_v<T>, int> = 0>
    Value(T value) : Value(int64_t(value)) {}
    Value(float value) : Value(double(value)) {}
    Value(const char* text) : Value(std::string_view(text)) {}
    Value(std::string_view text);
    Value(std::string text);
    Value(Vec2 v);
    Value(Vec3 v);
    Value(Color c);
    Value(ValueList list);
    Value(ValueMap map);
    Value(Ref<Object> object);
    Value(Ref<Component> component);
    Value(const Object* object);
    Value(const Component* component);
    template <class T>
    Value(const Ref<T>& component) : Value(Ref<Component>(component)) {}
    Value(AnyAsset asset);
    template <class T>
    Value(const std::shared_ptr<T>& record) : Value(SharedRecord(record)) {}
    Value(SharedRecord record);
    Value(Callback callback);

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
