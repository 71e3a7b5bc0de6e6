#include "platform/scene/object.h"

#include <algorithm>
#include <cmath>

#include "platform/base/log.h"
#include "platform/scene/world.h"

namespace platform {

namespace {

// 0 to 360.
float wholeTurn(float degrees) {
    const float rest = std::fmod(degrees, 360.0f);
    return rest < 0 ? rest + 360 : rest;
}

float signOf(float value) { return value < 0 ? -1.0f : 1.0f; }

Object::Matrix localMatrix(Vec3 position, float rotation, Vec2 scale) {
    if (rotation == 0) return {scale.x, 0, 0, scale.y, position.x, position.y, position.z};
    const float cosine = std::cos(rotation * pi / 180);
    const float sine = std::sin(rotation * pi / 180);
    return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y,
            position.x,       position.y,     position.z};
}

}  // namespace

Object::Object() {
    static const uint32_t defaultLayer = internName("Default");
    viewLayer_ = defaultLayer;
}

// The components go first: some reach their object while they go.
Object::~Object() {
    components_.clear();
    for (Object* child : children_) delete child;
}

void Object::setName(std::string_view name) {
    const uint32_t id = internName(name);
    if (id == nameId_) return;
    World& world = World::shared();
    if (activeInTree_) world.setNameIndexed(*this, false);
    nameId_ = id;
    if (activeInTree_) world.setNameIndexed(*this, true);
}

void Object::setViewLayer(std::string_view layer, bool withChildren) {
    viewLayer_ = internName(layer);
    if (withChildren)
        for (Object* child : children_) child->setViewLayer(layer, true);
}

void Object::setParent(Object* parent, Keep keep) {
    if (parent == parent_) return;
    if (parent && parent->isInside(this)) {
        logError(parent->name(), " lies inside ", name(), " and can't become its parent");
        return;
    }
    const Vec3 position = this->position();
    const float rotation = this->rotation();
    const Vec2 scale = worldScale();
    World::shared().detach(*this);
    if (keep == Keep::worldPlacement) placeBelow(parent, position, rotation, scale);
    World::shared().attach(*this, parent, keep);
}

void Object::placeBelow(const Object* parent, Vec3 position, float rotation, Vec2 scale) {
    if (!parent) {
        localPosition_ = position;
        localRotation_ = rotation;
        localScale_ = scale;
        return;
    }
    localPosition_ = parent->toLocal(position);
    // A mirrored parent turns its children the other way.
    const Vec2 outer = parent->worldScale();
    const Vec2 sign{signOf(outer.x), signOf(outer.y)};
    localRotation_ = wholeTurn((rotation - parent->rotation()) * sign.x * sign.y);
    // How long a unit along each of its own axes is in the world.
    const Matrix& m = parent->matrix();
    const Matrix turn = localMatrix({}, localRotation_, {1, 1});
    const float x = std::hypot(m.a * turn.a + m.c * turn.b, m.b * turn.a + m.d * turn.b) * sign.x;
    const float y = std::hypot(m.a * turn.c + m.c * turn.d, m.b * turn.c + m.d * turn.d) * sign.y;
    if (x != 0 && y != 0) localScale_ = {scale.x / x, scale.y / y};
}

Object* Object::child(int index) const {
    return index >= 0 && index < childCount() ? children_[index] : nullptr;
}

Object* Object::child(std::string_view nameOrPath) const {
    const size_t slash = nameOrPath.find('/');
    const std::string_view first = nameOrPath.substr(0, slash);
    for (Object* child : children_) {
        if (child->name() != first) continue;
        if (slash == nameOrPath.npos) return child;
        if (Object* found = child->child(nameOrPath.substr(slash + 1))) return found;
    }
    return nullptr;
}

int Object::childIndex() const {
    const std::vector<Object*>& all = siblings();
    return int(std::find(all.begin(), all.end(), this) - all.begin());
}

void Object::setChildIndex(int index) {
    std::vector<Object*>& all = siblings();
    const auto from = std::find(all.begin(), all.end(), this);
    if (from == all.end()) return;
    const auto to = all.begin() + std::clamp(index, 0, int(all.size()) - 1);
    if (to < from)
        std::rotate(to, from, from + 1);
    else
        std::rotate(from, from + 1, to + 1);
}

void Object::setLastChild() { setChildIndex(int(siblings().size()) - 1); }

bool Object::isInside(const Object* ancestor) const {
    for (const Object* o = this; o; o = o->parent_)
        if (o == ancestor) return true;
    return false;
}

void Object::setActive(bool active) {
    if (active == active_) return;
    active_ = active;
    World::shared().refreshActive(*this);
}

// Everything below an object whose matrix is out of date is out of date too, so that this stops early.
void Object::placementChanged() {
    if (!matrixValid_) return;
    matrixValid_ = false;
    for (Object* child : children_) child->placementChanged();
}

const Object::Matrix& Object::matrix() const {
    if (matrixValid_) return matrix_;
    const Matrix own = localMatrix(localPosition_, localRotation_, localScale_);
    if (parent_) {
        const Matrix& p = parent_->matrix();
        matrix_ = {p.a * own.a + p.c * own.b,
                   p.b * own.a + p.d * own.b,
                   p.a * own.c + p.c * own.d,
                   p.b * own.c + p.d * own.d,
                   p.a * own.tx + p.c * own.ty + p.tx,
                   p.b * own.tx + p.d * own.ty + p.ty,
                   p.tz + own.tz};
    } else {
        matrix_ = own;
    }
    matrixValid_ = true;
    return matrix_;
}

void Object::setLocalPosition(Vec3 position) {
    localPosition_ = position;
    placementChanged();
}

Vec3 Object::position() const {
    const Matrix& m = matrix();
    return {m.tx, m.ty, m.tz};
}

void Object::setPosition(Vec3 position) { setLocalPosition(parent_ ? parent_->toLocal(position) : position); }

void Object::setLocalRotation(float degrees) {
    localRotation_ = wholeTurn(degrees);
    placementChanged();
}

float Object::rotation() const {
    if (!parent_) return localRotation_;
    const Vec2 outer = parent_->worldScale();
    return wholeTurn(parent_->rotation() + localRotation_ * signOf(outer.x) * signOf(outer.y));
}

void Object::setRotation(float degrees) {
    if (!parent_) return setLocalRotation(degrees);
    const Vec2 outer = parent_->worldScale();
    setLocalRotation((degrees - parent_->rotation()) * signOf(outer.x) * signOf(outer.y));
}

void Object::setLocalScale(Vec2 scale) {
    localScale_ = scale;
    placementChanged();
}

Vec2 Object::worldScale() const {
    const Matrix& m = matrix();
    Vec2 sign{1, 1};
    for (const Object* o = this; o; o = o->parent_)
        sign = {sign.x * signOf(o->localScale_.x), sign.y * signOf(o->localScale_.y)};
    return {std::hypot(m.a, m.b) * sign.x, std::hypot(m.c, m.d) * sign.y};
}

Vec3 Object::toWorld(Vec3 local) const {
    const Matrix& m = matrix();
    return {m.a * local.x + m.c * local.y + m.tx, m.b * local.x + m.d * local.y + m.ty, local.z + m.tz};
}

Vec3 Object::toLocal(Vec3 world) const {
    const Matrix& m = matrix();
    const Vec3 from{world.x - m.tx, world.y - m.ty, world.z - m.tz};
    const float area = m.a * m.d - m.b * m.c;
    if (area == 0) return from;  // scaled to nothing: every place in it is the same
    return {(m.d * from.x - m.c * from.y) / area, (m.a * from.y - m.b * from.x) / area, from.z};
}

Component& Object::add(const ClassInfo& type) {
    if (type.isAbstract()) throw std::logic_error(type.name() + " is a base class and can't be added");
    Component& component = *components_.emplace_back(type.make());
    component.object_ = this;
    component.calls_ = uint8_t(type.calls());
    component.destroying_ = isDestroying();
    component.onAttach();
    World::shared().refreshActing(component);
    return component;
}

Component* Object::find(const ClassInfo& type) const {
    for (const auto& component : components_)
        if (component->classInfo().isA(type)) return component.get();
    return nullptr;
}

}  // namespace platform
