#include "engine/level/play_scene.h"
#include "platform/scene/world.h"

namespace engine {

DESCRIBE(PlayScene) {
    using C = PlayScene;
    c.field("gameCamera", &C::gameCamera)
        .field("boardCamera", &C::boardCamera)
        .field("mainCanvas", &C::mainCanvas);
    c.field("topBar", &C::topBar).field("movesCounter", &C::movesCounter);
    c.field("timeCounter", &C::timeCounter).field("guideHand", &C::guideHand);
    c.field("levelClearedMessage", &C::levelClearedMessage).field("levelEndWindow", &C::levelEndWindow);
    c.field("moveNotEnough", &C::moveNotEnough).field("quickEnd", &C::quickEnd);
}

PlayScene* PlayScene::instance() {
    static Ref<PlayScene> known;
    if (!known) {
        const Object* holder = findObject("PlayNewSceneObjs");
        known = holder ? holder->get<PlayScene>() : nullptr;
    }
    return known.get();
}

}  // namespace engine
