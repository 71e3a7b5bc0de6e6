#include "engine/core/mono_singleton.h"

namespace engine {

DESCRIBE(MonoSingletonBase) {}

void MonoSingletonBase::onCreate() {
    keepAcrossScenes(object());
    init();
}

}  // namespace engine
