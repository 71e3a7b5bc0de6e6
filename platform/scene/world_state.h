// What the world keeps, for its own source files.
#pragma once

#include <exception>

#include "platform/scene/guarded_call.h"
#include "platform/scene/world.h"

namespace platform {

struct World::State {
    // The components that want one kind of repeated call, in the order in which they were made.
    struct CallList {
        CallMask call;
        std::vector<Component*> components;
        std::vector<Component*> fresh;  // switched on since the last merge()

        void merge();
        void dropIdle();
    };
    // The active objects of one name, the first to become active first.
    struct SameName {
        Object* first = nullptr;
        Object* last = nullptr;
    };
    struct TimedDestruction {
        Ref<Object> object;
        int64_t frame;
    };
    struct Load {
        uint64_t id;
        std::string scene;
        bool allowed;
    };

    std::vector<Object*> roots;
    std::vector<SameName> activeByName;  // by interned name
    std::vector<Object*> changed;        // a stack for refreshActive(), which may be entered again

    uint32_t frame = 1;  // counts the frames of component calls
    CallList fixedUpdates{callsFixedUpdate, {}, {}};
    CallList updates{callsUpdate, {}, {}};
    CallList lateUpdates{callsLateUpdate, {}, {}};
    std::vector<Component*> toStart;  // their first-frame call is owed
    bool someIdle = false;            // among the lists

    std::vector<Ref<Object>> destroyedObjects;
    std::vector<Ref<Component>> destroyedComponents;
    std::vector<TimedDestruction> timedDestructions;
    // Gone for everybody, but a call of theirs may still run; freed in the destruction step.
    std::vector<Object*> removedObjects;
    std::vector<std::unique_ptr<Component>> removedComponents;

    std::string scene;
    std::vector<Load> loads;
    uint64_t lastLoad = 0;

    CallList* lists[3] = {&fixedUpdates, &updates, &lateUpdates};
};

}  // namespace platform
