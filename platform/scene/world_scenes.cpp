// Scenes: which one is shown, and the change to another at the end of a frame.
#include <algorithm>

#include "platform/base/log.h"
#include "platform/scene/templates.h"
#include "platform/scene/world_state.h"

namespace platform {

void loadScene(std::string_view name) { loadSceneHeld(name).allow(); }

SceneLoad loadSceneHeld(std::string_view name) {
    World::State& state = *World::shared().state_;
    SceneLoad load;
    load.id_ = ++state.lastLoad;
    state.loads.push_back({load.id_, std::string(name), false});
    return load;
}

bool SceneLoad::done() const {
    const auto& loads = World::shared().state_->loads;
    return id_ && std::none_of(loads.begin(), loads.end(), [&](const auto& load) { return load.id == id_; });
}

float SceneLoad::progress() const { return done() ? 1 : 0.9f; }

void SceneLoad::allow() {
    for (World::State::Load& load : World::shared().state_->loads)
        if (load.id == id_) load.allowed = true;
}

const std::string& currentScene() { return World::shared().state_->scene; }

void keepAcrossScenes(Object& object) { World::shared().keepAcrossScenes(object); }

void World::keepAcrossScenes(Object& object) {
    object.setParent(nullptr);  // below another it would go with that
    object.keptAcrossScenes_ = true;
}

void World::changeScene() {
    std::vector<State::Load>& loads = state_->loads;
    // Of several, the one asked for last: the others would be gone before anybody saw them.
    const auto last =
        std::find_if(loads.rbegin(), loads.rend(), [](const auto& load) { return load.allowed; });
    if (last == loads.rend()) return;
    const std::string name = last->scene;
    const Object* const original = Templates::shared().findScene(name);
    if (!original) {
        last->allowed = false;
        return;
    }
    std::erase_if(loads, [](const auto& load) { return load.allowed; });

    removeRoots(false);
    freeRemoved();

    state_->scene = name;
    Object& scene = copyOriginal(*original);
    const std::vector<Object*> objects = std::exchange(scene.children_, {});
    delete &scene;
    for (Object* object : objects) insert(*object, nullptr, Keep::localPlacement);
    refreshActive(objects);
    callSceneLoaded();
}

}  // namespace platform
