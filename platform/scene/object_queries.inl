// Template members of Object.
#pragma once

namespace platform {

template <class T>
T* Object::getInParents() const {
    for (const Object* o = this; o; o = o->parent_)
        if (T* found = o->get<T>()) return found;
    return nullptr;
}

template <class T>
T* Object::getInChildren(bool inactiveToo) const {
    if (!inactiveToo && !activeInTree_) return nullptr;
    if (T* found = get<T>()) return found;
    for (Object* child : children_)
        if (T* found = child->getInChildren<T>(inactiveToo)) return found;
    return nullptr;
}

template <class T>
std::vector<T*> Object::getAll() const {
    std::vector<T*> found;
    for (const auto& component : components_)
        if (component->classInfo().isA(T::staticClass())) found.push_back(static_cast<T*>(component.get()));
    return found;
}

template <class T>
std::vector<T*> Object::getAllInChildren(bool inactiveToo) const {
    if (!inactiveToo && !activeInTree_) return {};
    std::vector<T*> found = getAll<T>();
    for (Object* child : children_)
        for (T* component : child->getAllInChildren<T>(inactiveToo)) found.push_back(component);
    return found;
}

template <class T, std::enable_if_t<std::is_base_of_v<Component, T>, int>>
T* Value::as() const {
    Component* component = asComponent();
    return component && component->classInfo().isA(T::staticClass()) ? static_cast<T*>(component) : nullptr;
}

}  // namespace platform
