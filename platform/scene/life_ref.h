// A reference to something that is used again. Pieces and effects come from pools: switched off, they soon
// come back as others. A LifeRef reads as none from the moment in which its object was switched off, where a
// Ref would find the new one. One taken before its object is shown is good until that is over.
#pragma once

#include "platform/scene/object.h"

namespace platform {

template <class T>
class LifeRef {
  public:
    LifeRef() = default;
    LifeRef(std::nullptr_t) {}
    LifeRef(const T* target) : target_(target), life_(target ? lifeOf(*target) : 0) {}
    LifeRef(const Ref<T>& target) : LifeRef(target.get()) {}

    T* get() const {
        T* const target = target_.get();
        return target && lifeOf(*target) == life_ ? target : nullptr;
    }
    explicit operator bool() const { return get() != nullptr; }
    // Using none throws, as with a Ref.
    T* operator->() const {
        if (T* const target = get()) return target;
        detail::throwNone(typeid(T).name());
    }
    T& operator*() const { return *operator->(); }

    // The same target in the same life, over or not.
    bool operator==(const LifeRef& other) const = default;
    bool operator==(const T* target) const { return get() == target; }

  private:
    static uint32_t lifeOf(const Object& object) { return object.life(); }
    static uint32_t lifeOf(const Component& component) { return component.object().life(); }

    Ref<T> target_;
    uint32_t life_ = 0;
};

}  // namespace platform
