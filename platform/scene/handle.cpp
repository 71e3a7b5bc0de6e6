#include "platform/scene/handle.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

namespace platform {

namespace detail {

Slot* slots = nullptr;

void throwNone(const char* type) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type, nullptr, nullptr, &status),
                                                      std::free);
    throw std::runtime_error("used a reference to a " + std::string(name ? name.get() : type) +
                             " that is none");
}

}  // namespace detail

namespace {

struct Table {
    std::vector<detail::Slot> slots;
    std::vector<uint32_t> unused;
};

Table& table() {
    static Table* const table = new Table;  // outlives every object that the program keeps to its end
    return *table;
}

}  // namespace

Entity::Entity() {
    Table& all = table();
    if (all.unused.empty()) {
        slot_ = uint32_t(all.slots.size());
        all.slots.push_back({nullptr, 1});
        detail::slots = all.slots.data();
    } else {
        slot_ = all.unused.back();
        all.unused.pop_back();
    }
    all.slots[slot_].entity = this;
    generation_ = all.slots[slot_].generation;
}

Entity::~Entity() { release(); }

void Entity::release() {
    detail::Slot& slot = table().slots[slot_];
    if (slot.generation != generation_) return;
    slot = {nullptr, generation_ + 1};
    table().unused.push_back(slot_);
}

}  // namespace platform
