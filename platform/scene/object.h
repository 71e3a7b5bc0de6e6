// A scene object: a name, a place in the tree, a placement and its components. Made by createObject() and
// clone(), taken away by destroy(); all of them live in the one World.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/scene/component.h"

namespace platform {

class LayoutRect;

class Object final : public Entity {
  public:
    const std::string& name() const { return internedName(nameId_); }
    void setName(std::string_view name);
    const std::string& tag() const { return tag_; }  // free text; pieces carry their colour
    void setTag(std::string_view tag) { tag_ = tag; }
    // What cameras choose by: "Default", "UI" or any other word.
    const std::string& viewLayer() const { return internedName(viewLayer_); }
    uint32_t viewLayerId() const { return viewLayer_; }  // interned
    void setViewLayer(std::string_view layer, bool withChildren = false);

    // The tree.
    Object* parent() const { return parent_; }
    void setParent(Object* parent, Keep keep = Keep::worldPlacement);
    int childCount() const { return int(children_.size()); }
    Object* child(int index) const;                    // none outside the list
    Object* child(std::string_view nameOrPath) const;  // "Body/Face"; inactive ones too
    std::span<Object* const> children() const { return children_; }
    int childIndex() const;
    void setChildIndex(int index);
    void setFirstChild() { setChildIndex(0); }
    void setLastChild();
    bool isInside(const Object* ancestor) const;  // below it, or it itself

    bool active() const { return active_; }  // its own flag
    bool activeInTree() const { return activeInTree_; }
    void setActive(bool active);
    uint32_t life() const { return life_; }  // another one after each time that it was switched off: LifeRef

    // Placement. Rotation is about z in degrees, read back as 0 to 360.
    Vec3 localPosition() const { return localPosition_; }
    void setLocalPosition(Vec3 position);
    Vec3 position() const;
    void setPosition(Vec3 position);
    float localRotation() const { return localRotation_; }
    void setLocalRotation(float degrees);
    float rotation() const;
    void setRotation(float degrees);
    Vec2 localScale() const { return localScale_; }
    void setLocalScale(Vec2 scale);
    Vec2 worldScale() const;
    Vec3 toWorld(Vec3 local) const;
    Vec3 toLocal(Vec3 world) const;
    // The rectangle of an interface element; none on others.
    LayoutRect* rect() const { return rect_; }

    // Components, by class or by base class; the first in order, or none.
    template <class T>
    T* get() const {
        return static_cast<T*>(find(T::staticClass()));
    }
    template <class T>
    T* getInParents() const;  // on it or the nearest parent that has one
    template <class T>
    T* getInChildren(bool inactiveToo = false) const;  // on it or below it, depth first
    template <class T>
    std::vector<T*> getAll() const;
    template <class T>
    std::vector<T*> getAllInChildren(bool inactiveToo = false) const;
    template <class T>
    T& add() {
        return static_cast<T&>(add(T::staticClass()));
    }
    Component& add(const ClassInfo& type);
    Component* find(const ClassInfo& type) const;
    std::span<const std::unique_ptr<Component>> components() const { return components_; }

    // The matrix from local to world space: x' = a x + c y + tx, y' = b x + d y + ty, z' = z + tz.
    struct Matrix {
        float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0, tz = 0;
    };
    const Matrix& matrix() const;

  private:
    friend class World;
    friend class Component;
    friend class LayoutRect;

    Object();
    ~Object() override;

    std::vector<Object*>& siblings() const;  // the list that holds it
    void placementChanged();
    // Local values for a place below `parent` that looks as if it had these in the world.
    void placeBelow(const Object* parent, Vec3 position, float rotation, Vec2 scale);

    uint32_t nameId_ = 0;  // interned
    uint32_t viewLayer_;   // interned
    std::string tag_;
    Object* parent_ = nullptr;
    std::vector<Object*> children_;
    std::vector<std::unique_ptr<Component>> components_;
    bool active_ = true;
    bool activeInTree_ = false;
    uint32_t life_ = 0;
    bool inWorld_ = false;  // at the top of the world's tree; originals of templates are not
    bool keptAcrossScenes_ = false;
    Object* previousSameName_ = nullptr;  // among the active objects of its name
    Object* nextSameName_ = nullptr;
    Vec3 localPosition_;
    Vec2 localScale_{1, 1};
    float localRotation_ = 0;
    LayoutRect* rect_ = nullptr;
    mutable Matrix matrix_;
    mutable bool matrixValid_ = false;
};

}  // namespace platform

#include "platform/scene/object_queries.inl"
