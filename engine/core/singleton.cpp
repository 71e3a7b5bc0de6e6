#include "engine/core/singleton.h"

namespace engine {

DESCRIBE(MonoSingletonBase) {}

void MonoSingletonBase::onCreate() {
    keepAcrossScenes(object());
    Init();
}

}  // namespace engine
