// Checked references to scene objects and components. A Ref reads as none once its target is destroyed, so it
// may be kept for any time; plain pointers are for use within one call and never live across a frame.
#pragma once

#include <cstddef>
#include <cstdint>
#include <type_traits>
#include <typeinfo>

namespace platform {

// What a Ref can point to: Object and Component.
class Entity {
  public:
    Entity(const Entity&) = delete;
    Entity& operator=(const Entity&) = delete;

    // True from the call that destroys it until the destruction step of the frame. References still reach it.
    bool isDestroying() const { return destroying_; }
    // Different for every object and component of a run; never used again.
    uint64_t instanceId() const { return uint64_t(generation_) << 32 | slot_; }

  protected:
    Entity();
    virtual ~Entity();

  private:
    template <class T>
    friend class Ref;
    friend class Object;
    friend class World;

    void release();  // references read as none from now on

    uint32_t slot_;
    uint32_t generation_;
    bool destroying_ = false;
    bool destroyAsked_ = false;       // itself, not only something above it
    bool leaving_ = false;            // its destruction runs
    mutable Entity* copy_ = nullptr;  // its copy, while a clone is made
};

namespace detail {
struct Slot {
    Entity* entity;
    uint32_t generation;
};
extern Slot* slots;
inline Entity* lookUp(uint32_t slot, uint32_t generation) {
    return slots[slot].generation == generation ? slots[slot].entity : nullptr;
}
[[noreturn]] void throwNone(const char* type);  // std::runtime_error, which ends the running call or sequence
}  // namespace detail

template <class T>
class Ref {
  public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(const T* target) {
        if (target) {
            slot_ = target->Entity::slot_;
            generation_ = target->Entity::generation_;
        }
    }
    template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*>>>
    Ref(const Ref<U>& other) : slot_(other.slot_), generation_(other.generation_) {}

    T* get() const { return generation_ ? static_cast<T*>(detail::lookUp(slot_, generation_)) : nullptr; }
    explicit operator bool() const { return get() != nullptr; }
    // Using none is an error of the caller: it throws, and the log names the call or sequence that ended by
    // it.
    T* operator->() const {
        if (T* target = get()) return target;
        detail::throwNone(typeid(T).name());
    }
    T& operator*() const { return *operator->(); }

    // The same target, alive or not.
    bool operator==(const Ref& other) const {
        return slot_ == other.slot_ && generation_ == other.generation_;
    }
    bool operator==(const T* target) const { return get() == target; }
    uint64_t id() const { return uint64_t(generation_) << 32 | slot_; }

  private:
    template <class U>
    friend class Ref;

    uint32_t slot_ = 0;
    uint32_t generation_ = 0;
};

}  // namespace platform
