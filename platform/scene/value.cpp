/*
 * Holds one value of a kind chosen at run time and hands it out through typed accessors. Each
 * accessor tries the alternatives of data_ that it accepts, converts where that is allowed, and
 * otherwise throws a ValueError that names the wanted and the found kind. Lists, maps and
 * callbacks sit behind shared pointers, so copying a Value shares them. The accessors for objects,
 * components, assets, callbacks and records also accept an empty value and answer with an empty
 * result.
 */
#include "platform/scene/value.h"

#include <cmath>

#include "platform/base/log.h"
#include "platform/scene/object.h"

namespace platform {

// Indexed by the number of the kind, so the names must stay in the order of the enumerators of
// Kind, and a new kind needs its name at the same place.
std::string_view kindName(Value::Kind kind) {
    constexpr std::string_view names[] = {"nothing",   "true or false", "whole number", "number", "text",
                                          "2D vector", "3D vector",     "colour",       "list",   "map",
                                          "object",    "component",     "asset",        "record", "callback"};
    return names[int(kind)];
}

namespace {

// Marked noreturn because the accessors end with this call and have no return after it.
[[noreturn]] void throwWrong(Value::Kind wanted, Value::Kind found) {
    throw ValueError(concat("expected a value of kind ", kindName(wanted), ", found ", kindName(found)));
}

}  // namespace

Value::Value() noexcept = default;
Value::Value(const Value& other) = default;
Value::Value(Value&& other) noexcept = default;
Value& Value::operator=(const Value& other) = default;
Value& Value::operator=(Value&& other) noexcept = default;
Value::~Value() = default;

Value::Value(bool value) : data_(value) {}
Value::Value(int64_t value) : data_(value) {}
Value::Value(double value) : data_(value) {}
Value::Value(std::string_view text) : data_(std::string(text)) {}
Value::Value(std::string text) : data_(std::move(text)) {}
Value::Value(Vec2 v) : data_(v) {}
Value::Value(Vec3 v) : data_(v) {}
Value::Value(Color c) : data_(c) {}
// The list is moved into shared storage once; later copies of this Value point to the same list
// and don't copy its elements.
Value::Value(ValueList list) : data_(std::make_shared<ValueList>(std::move(list))) {}
Value::Value(ValueMap map) : data_(std::make_shared<ValueMap>(std::move(map))) {}
Value::Value(Ref<Object> object) : data_(object) {}
Value::Value(Ref<Component> component) : data_(component) {}
Value::Value(AnyAsset asset) : data_(asset) {}
Value::Value(SharedRecord record) : data_(std::move(record)) {}
Value::Value(Callback callback) : data_(std::make_shared<Callback>(std::move(callback))) {}
Value::Value(const Object* object) : data_(Ref<Object>(object)) {}
Value::Value(const Component* component) : data_(Ref<Component>(component)) {}

// Whole numbers count as true unless 0, but a double is refused, even 0.0.
bool Value::asBool() const {
    if (const bool* value = std::get_if<bool>(&data_)) return *value;
    if (const int64_t* value = std::get_if<int64_t>(&data_)) return *value != 0;
    throwWrong(Kind::boolean, kind());
}

int64_t Value::asInt64() const {
    switch (kind()) {
        case Kind::integer:
            return std::get<int64_t>(data_);
        case Kind::boolean:
            return std::get<bool>(data_);
        case Kind::number: {
            const double value = std::get<double>(data_);
            // 3.0 gives 3, while 2.5 throws. NaN fails the first test, as it equals nothing, and
            // infinity the second. The bound lies below 2^63, about 9.22e18, so the cast can't
            // overflow.
            if (value == std::trunc(value) && std::abs(value) < 9e18) return int64_t(value);
            throw ValueError(concat("expected a whole number, found ", value));
        }
        default:
            throwWrong(Kind::integer, kind());
    }
}

double Value::asDouble() const {
    if (const double* value = std::get_if<double>(&data_)) return *value;
    // Whole numbers beyond 2^53 may be rounded here, since a double can't hold them all.
    if (const int64_t* value = std::get_if<int64_t>(&data_)) return double(*value);
    if (const bool* value = std::get_if<bool>(&data_)) return *value;
    throwWrong(Kind::number, kind());
}

const std::string& Value::asText() const {
    if (const std::string* value = std::get_if<std::string>(&data_)) return *value;
    throwWrong(Kind::text, kind());
}

Vec2 Value::asVec2() const {
    if (const Vec2* value = std::get_if<Vec2>(&data_)) return *value;
    // A 3D vector is accepted and loses its z.
    if (const Vec3* value = std::get_if<Vec3>(&data_)) return value->xy();
    throwWrong(Kind::vector2, kind());
}

Vec3 Value::asVec3() const {
    if (const Vec3* value = std::get_if<Vec3>(&data_)) return *value;
    if (const Vec2* value = std::get_if<Vec2>(&data_)) return *value;
    throwWrong(Kind::vector3, kind());
}

Color Value::asColor() const {
    if (const Color* value = std::get_if<Color>(&data_)) return *value;
    throwWrong(Kind::color, kind());
}

const ValueList& Value::asList() const {
    if (const auto* value = std::get_if<std::shared_ptr<ValueList>>(&data_)) return **value;
    throwWrong(Kind::list, kind());
}

const ValueMap& Value::asMap() const {
    if (const auto* value = std::get_if<std::shared_ptr<ValueMap>>(&data_)) return **value;
    throwWrong(Kind::map, kind());
}

// Null has several sources: an empty value, a reference whose get() gives none, or a component
// reference that does so. A live component stands for the object it is on; asComponent does not
// convert the other way.
Object* Value::asObject() const {
    if (isNone()) return nullptr;
    if (const auto* value = std::get_if<Ref<Object>>(&data_)) return value->get();
    if (const auto* value = std::get_if<Ref<Component>>(&data_)) {
        const Component* component = value->get();
        return component ? &component->object() : nullptr;
    }
    throwWrong(Kind::object, kind());
}

Component* Value::asComponent() const {
    if (isNone()) return nullptr;
    if (const auto* value = std::get_if<Ref<Component>>(&data_)) return value->get();
    throwWrong(Kind::component, kind());
}

AnyAsset Value::asAsset() const {
    if (isNone()) return {};
    if (const AnyAsset* value = std::get_if<AnyAsset>(&data_)) return *value;
    throwWrong(Kind::asset, kind());
}

const Callback& Value::asCallback() const {
    // Static, so that the reference returned for an empty value stays valid after the call.
    static const Callback none;
    if (isNone()) return none;
    if (const auto* value = std::get_if<std::shared_ptr<Callback>>(&data_)) return **value;
    throwWrong(Kind::callback, kind());
}

const SharedRecord& Value::asRecord() const {
    static const SharedRecord none;
    if (isNone()) return none;
    if (const auto* value = std::get_if<SharedRecord>(&data_)) return *value;
    throwWrong(Kind::record, kind());
}

// Searches from the front and returns the first entry with this key, or null. A value that is no
// map throws in asMap. The pointer leads into the shared map and is good only as long as that map
// lives.
const Value* Value::find(std::string_view key) const {
    for (const auto& [name, value] : asMap())
        if (name == key) return &value;
    return nullptr;
}

bool Value::operator==(const Value& other) const {
    // Different kinds are equal only if both are numbers with the same value as doubles, so whole
    // number 1 equals 1.0.
    if (kind() != other.kind()) return isNumber() && other.isNumber() && asDouble() == other.asDouble();
    // Lists and maps are compared by content, as comparing data_ would only compare their shared
    // pointers. Elements that are lists themselves come back through this operator.
    if (kind() == Kind::list) return asList() == other.asList();
    if (kind() == Kind::map) return asMap() == other.asMap();
    // Callbacks are compared by their shared pointer: a copy of a Value equals it, but two Values
    // made separately from the same function don't.
    return data_ == other.data_;
}

}  // namespace platform
