// Copies of templates and live objects.
#include "platform/scene/templates.h"
#include "platform/scene/world_state.h"

namespace platform {

namespace {

// The interned "X(Clone)" for the interned "X".
uint32_t cloneName(uint32_t name) {
    static std::vector<uint32_t> names;
    if (name >= names.size()) names.resize(name + 100);
    if (!names[name]) names[name] = internName(internedName(name) + "(Clone)");
    return names[name];
}

}  // namespace

Object* clone(Template source, Object* parent, Keep keep) {
    return clone(Templates::shared().find(source), parent, keep);
}

Object* clone(const Object* source, Object* parent, Keep keep) {
    return source ? &World::shared().clone(*source, parent, keep) : nullptr;
}

Object* cloneAt(Template source, Vec3 position) {
    return cloneAt(Templates::shared().find(source), position);
}

Object* cloneAt(const Object* source, Vec3 position) {
    return source ? &World::shared().cloneAt(*source, position) : nullptr;
}

Object& World::clone(const Object& source, Object* parent, Keep keep) {
    Object& copy = copyOriginal(source);
    copy.nameId_ = cloneName(source.nameId_);
    if (keep == Keep::worldPlacement)
        copy.placeBelow(parent, source.position(), source.rotation(), source.worldScale());
    attach(copy, parent, keep);
    return copy;
}

Object& World::cloneAt(const Object& source, Vec3 position) {
    Object& copy = copyOriginal(source);
    copy.nameId_ = cloneName(source.nameId_);
    copy.localPosition_ = position;
    attach(copy, nullptr, Keep::localPlacement);
    return copy;
}

Object& World::createOriginal(std::string_view name) {
    Object& object = *new Object;
    object.nameId_ = internName(name);
    return object;
}

Object& World::copyOriginal(const Object& source) {
    Object& copy = copyShape(source);
    const Relink relink = [](Entity* target) { return target->copy_ ? target->copy_ : target; };
    copyFields(source, relink);
    forgetCopies(source);
    return copy;
}

void World::deleteOriginal(Object* object) { delete object; }

Object& World::copyShape(const Object& source) {
    Object& copy = *new Object;
    source.copy_ = &copy;
    copy.nameId_ = source.nameId_;
    copy.viewLayer_ = source.viewLayer_;
    copy.tag_ = source.tag_;
    copy.active_ = source.active_;
    copy.localPosition_ = source.localPosition_;
    copy.localRotation_ = source.localRotation_;
    copy.localScale_ = source.localScale_;
    copy.components_.reserve(source.components_.size());
    for (const auto& component : source.components_) component->copy_ = &copy.add(component->classInfo());
    copy.children_.reserve(source.children_.size());
    for (const Object* child : source.children_) {
        Object& below = copyShape(*child);
        below.parent_ = &copy;
        copy.children_.push_back(&below);
    }
    return copy;
}

void World::copyFields(const Object& source, const Relink& relink) {
    for (const auto& component : source.components_) {
        Component& copy = static_cast<Component&>(*component->copy_);
        for (const FieldInfo* field : component->classInfo().copiedFields())
            field->copy(*component, copy, relink);
    }
    for (const Object* child : source.children_) copyFields(*child, relink);
}

void World::forgetCopies(const Object& source) {
    source.copy_ = nullptr;
    for (const auto& component : source.components_) component->copy_ = nullptr;
    for (const Object* child : source.children_) forgetCopies(*child);
}

}  // namespace platform
