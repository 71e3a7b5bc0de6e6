#include "engine/core/singleton_component.h"

namespace engine {

DESCRIBE(SingletonComponentBase) {}

void SingletonComponentBase::onCreate() {
    keepAcrossScenes(object());
    init();
}

}  // namespace engine
