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

void ClassInfo::enroll(const char* name, const ClassInfo* base, uint32_t calls) {
    name_ = name;
    base_ = base;
    calls_ = calls;
    if (base) {
        ancestors_ = base->ancestors_;
        depth_ = base->depth_ + 1;
    }
    ancestors_.push_back(this);
    if (!registry().emplace(name_, this).second) fail(concat("Two component classes are called ", name));
}

void ClassInfo::add(FieldInfo added) {
    if (field(added.name)) fail(concat("The class ", name_, " has two fields called ", added.name));
    fields_.push_back(std::move(added));
}

void ClassInfo::finish() {
    if (base_) copied_ = base_->copied_;
    for (const FieldInfo& field : fields_) copied_.push_back(&field);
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

}  // namespace platform
