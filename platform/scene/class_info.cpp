#include "platform/scene/class_info.h"

#include <algorithm>
#include <cstdlib>
#include <map>

#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/scene/object.h"

namespace platform {

namespace {

std::map<std::string_view, const ClassInfo*>& registry() {
    static std::map<std::string_view, const ClassInfo*> classes;
    return classes;
}

// A name given twice is a mistake in the code that every start shows.
[[noreturn]] void fail(std::string_view reason) {
    logError(reason);
    std::abort();
}

std::vector<std::string_view> words(std::string_view text) {
    std::vector<std::string_view> found;
    for (std::string_view word : split(text, ' '))
        if (!word.empty()) found.push_back(word);
    return found;
}

}  // namespace

void ClassInfo::add(FieldInfo added) {
    if (!added.name.empty() && field(added.name))
        fail(concat("The class ", name_, " has two fields called ", added.name));
    fields_.push_back(std::move(added));
}

ClassInfo& ClassDescription::enroll(const char* name, const ClassInfo* base, uint32_t calls,
                                    Component* (*make)()) {
    ClassInfo& info = *new ClassInfo;  // lives as long as the program
    info.name_ = name;
    info.base_ = base;
    info.calls_ = calls;
    info.make_ = make;
    if (base) {
        info.ancestors_ = base->ancestors_;
        info.depth_ = base->depth_ + 1;
    }
    info.ancestors_.push_back(&info);
    if (!registry().emplace(info.name_, &info).second)
        fail(concat("Two component classes are called ", name));
    return info;
}

void ClassDescription::finish() {
    if (info_.base_) info_.copied_ = info_.base_->copied_;
    for (const FieldInfo& field : info_.fields_) info_.copied_.push_back(&field);
}

void ClassDescription::addField(std::string_view name, const FieldOperations& type, Find find,
                                MemberBits member) {
    FieldInfo field;
    field.name = name;
    field.type_ = &type;
    field.find_ = find;
    field.member_ = member;
    info_.add(std::move(field));
}

void ClassDescription::addProperty(std::string_view name, const FieldOperations& type, Getter getter,
                                   Setter setter) {
    FieldInfo field;
    field.name = name;
    field.type_ = &type;
    field.getter_ = std::move(getter);
    field.setter_ = std::move(setter);
    info_.add(std::move(field));
}

void ClassDescription::addOperation(std::string_view name, Value::Kind argument, Call call,
                                    const MethodBits& method) {
    OperationInfo operation;
    operation.name = name;
    operation.argument = argument;
    operation.call_ = call;
    operation.method_ = method;
    info_.operations_.push_back(std::move(operation));
}

void ClassDescription::allow(Choices choices) { info_.fields_.back().choices = std::move(choices); }

Value FieldInfo::get(const Component& component) const {
    if (getter_) return getter_(component);
    return type_->get(find_(const_cast<Component&>(component), member_));
}

void FieldInfo::set(Component& component, const Value& value) const {
    if (setter_) return setter_(component, value);
    type_->set(find_(component, member_), value);
}

void FieldInfo::read(Component& component, std::string_view text, const TextContext& context) const {
    TextContext own = context;
    own.choices = &choices;
    if (setter_) return setter_(component, type_->parse(text, own));
    type_->read(find_(component, member_), text, own);
}

void FieldInfo::copy(const Component& from, Component& to, const Relink& relink) const {
    if (setter_) return setter_(to, getter_(from));
    type_->copy(find_(const_cast<Component&>(from), member_), find_(to, member_), relink);
}

const FieldInfo* ClassInfo::field(std::string_view name) const {
    for (const ClassInfo* type = this; type; type = type->base_)
        for (const FieldInfo& field : type->fields_)
            if (field.name == name && !name.empty()) return &field;
    return nullptr;
}

const OperationInfo* ClassInfo::operation(std::string_view name) const {
    for (const ClassInfo* type = this; type; type = type->base_)
        for (const OperationInfo& operation : type->operations_)
            if (operation.name == name) return &operation;
    return nullptr;
}

const ClassInfo* ClassInfo::find(std::string_view name) {
    const auto found = registry().find(name);
    return found == registry().end() ? nullptr : found->second;
}

std::vector<const ClassInfo*> ClassInfo::all() {
    std::vector<const ClassInfo*> classes;
    for (const auto& [name, type] : registry()) classes.push_back(type);
    return classes;
}

Object& TextContext::object(std::string_view path) const {
    if (!path.starts_with('@')) throw ValueError(concat("expected a path such as @Body/Face, found ", path));
    std::string_view rest = path.substr(1);
    Object* found = holder;
    if (rest.starts_with('/')) {
        found = root;
        rest.remove_prefix(1);
    }
    while (found && !rest.empty()) {
        const size_t end = rest.find('/');
        const std::string_view step = rest.substr(0, end);
        if (step == "..")
            found = found == root ? nullptr : found->parent();
        else if (step != ".")
            found = found->child(step);
        rest = end == rest.npos ? std::string_view() : rest.substr(end + 1);
    }
    if (!found) throw ValueError(concat("there is no object at ", path));
    return *found;
}

Component& TextContext::component(std::string_view path, const ClassInfo& type) const {
    Object& holder = object(path);
    if (Component* found = holder.find(type)) return *found;
    throw ValueError(concat("the object at ", path, " has no ", type.name()));
}

namespace detail {

int64_t readInteger(std::string_view text, const Choices* choices) {
    if (choices)
        for (const auto& [word, value] : *choices)
            if (word == text) return value;
    if (const auto number = parseInt(text)) return *number;
    if (!choices || choices->empty()) throw ValueError(concat("expected a whole number, found ", text));
    std::string known;
    for (const auto& [word, value] : *choices) known += (known.empty() ? "" : ", ") + word;
    throw ValueError(concat("expected one of ", known, "; found ", text));
}

double readNumber(std::string_view text) {
    if (const auto number = parseNumber(text)) return *number;
    throw ValueError(concat("expected a number, found ", text));
}

int readNumbers(std::string_view text, float* numbers, int least, int most) {
    const auto parts = words(text);
    if (int(parts.size()) < least || int(parts.size()) > most)
        throw ValueError(
            concat("expected ", least, least < most ? " or more" : "", " numbers, found ", text));
    for (size_t i = 0; i < parts.size(); ++i) numbers[i] = float(readNumber(parts[i]));
    return int(parts.size());
}

}  // namespace detail

bool FieldType<bool>::read(std::string_view text, const TextContext&) {
    if (text == "true") return true;
    if (text == "false") return false;
    throw ValueError(concat("expected true or false, found ", text));
}

Vec2 FieldType<Vec2>::read(std::string_view text, const TextContext&) {
    float n[2];
    detail::readNumbers(text, n, 2, 2);
    return {n[0], n[1]};
}

Vec3 FieldType<Vec3>::read(std::string_view text, const TextContext&) {
    float n[3] = {};
    detail::readNumbers(text, n, 2, 3);
    return {n[0], n[1], n[2]};
}

Color FieldType<Color>::read(std::string_view text, const TextContext&) {
    float n[4] = {1, 1, 1, 1};
    if (!text.starts_with('#')) {
        detail::readNumbers(text, n, 3, 4);
        return {n[0], n[1], n[2], n[3]};
    }
    const std::string_view digits = text.substr(1);
    const bool hex = digits.find_first_not_of("0123456789abcdefABCDEF") == digits.npos;
    if (!hex || (digits.size() != 6 && digits.size() != 8))
        throw ValueError(concat("expected a colour such as #ff8800 or #ff880080, found ", text));
    for (size_t i = 0; i < digits.size(); i += 2)
        n[i / 2] = float(std::strtol(std::string(digits.substr(i, 2)).c_str(), nullptr, 16)) / 255;
    return {n[0], n[1], n[2], n[3]};
}

Ref<Object> FieldType<Ref<Object>>::read(std::string_view text, const TextContext& context) {
    if (text.empty()) return {};
    return &context.object(text);
}

Ref<Object> FieldType<Ref<Object>>::fromValue(const Value& value) { return value.asObject(); }

void FieldType<Ref<Object>>::relink(Ref<Object>& value, const Relink& relink) {
    if (Object* found = value.get()) value = static_cast<Object*>(relink(found));
}

template const FieldOperations& fieldOperations<bool>();
template const FieldOperations& fieldOperations<int>();
template const FieldOperations& fieldOperations<float>();
template const FieldOperations& fieldOperations<std::string>();
template const FieldOperations& fieldOperations<Vec2>();
template const FieldOperations& fieldOperations<Color>();
template const FieldOperations& fieldOperations<Picture>();
template const FieldOperations& fieldOperations<Template>();
template const FieldOperations& fieldOperations<Ref<Object>>();
template const FieldOperations& fieldOperations<std::vector<Ref<Object>>>();
template const FieldOperations& fieldOperations<std::vector<Picture>>();

}  // namespace platform
