#include <unordered_set>
#include <utility>

#include "game/ui/window_templates.h"
#include "platform/base/log.h"
#include "platform/base/main_thread_queue.h"
#include "platform/scene/templates.h"

namespace game::WindowTemplates {

namespace {

std::unordered_set<uint32_t> loaded;  // by interned name
int loadingAssets = 0;

void fail(std::string_view path, const Loaded& onLoaded, const Failed& onFailed) {
    if (onFailed) onFailed(concat("Failed to load asset: ", path));
    if (onLoaded) onLoaded({});
}

void allLoaded() {
    logInfo("[LocalResourcesManager] OnAllAssetsLoaded");
    if (const auto completed = std::exchange(whenAllLoaded, {})) completed();
}

void load(Template asset, const Loaded& onLoaded, const Failed& onFailed) {
    --loadingAssets;
    if (Templates::shared().find(asset)) {
        loaded.insert(asset.id());
        if (onLoaded) onLoaded(asset);
    } else {
        logError("[LocalResourcesManager] 资源加载失败: ", asset.name());
        fail(asset.name(), onLoaded, onFailed);
    }
    if (loadingAssets == 0) allLoaded();
}

}  // namespace

void loadAsync(std::string_view resourcePath, Loaded onLoaded, Failed onFailed) {
    if (resourcePath.empty()) {
        logError("[LocalResourcesManager] Resource path无效.");
        return fail(resourcePath, onLoaded, onFailed);
    }
    const Template asset(resourcePath);
    if (loaded.contains(asset.id())) {
        if (onLoaded) onLoaded(asset);
        return;
    }
    ++loadingAssets;
    MainThreadQueue::shared().post([asset, onLoaded = std::move(onLoaded), onFailed = std::move(onFailed)] {
        load(asset, onLoaded, onFailed);
    });
}

}  // namespace game::WindowTemplates
