#include "engine/level/play_new_scene_objs.h"

#include "platform/scene/world.h"

namespace engine {

DESCRIBE(PlayNewSceneObjs) {
    using C = PlayNewSceneObjs;
    c.field("GameCamera", &C::GameCamera)
        .field("displaySize", &C::displaySize)
        .field("mainCanvs", &C::mainCanvs);
    c.field("GameHeaderObj", &C::GameHeaderObj).field("HeaderMovesObj", &C::HeaderMovesObj);
    c.field("HeaderTimerObj", &C::HeaderTimerObj).field("HintHandObj", &C::HintHandObj);
    c.field("LevelClearedMessageObj", &C::LevelClearedMessageObj).field("levelEndDlg", &C::levelEndDlg);
    c.field("moveNotEnough", &C::moveNotEnough).field("quickEnd", &C::quickEnd);
}

PlayNewSceneObjs* PlayNewSceneObjs::instance() {
    static Ref<PlayNewSceneObjs> known;
    if (!known) {
        const Object* holder = findObject("PlayNewSceneObjs");
        known = holder ? holder->get<PlayNewSceneObjs>() : nullptr;
    }
    return known.get();
}

}  // namespace engine
