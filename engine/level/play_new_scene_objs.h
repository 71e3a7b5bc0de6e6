// The fixed objects of the play scene, for everybody who must find them. Stands on the scene's object of the
// same name; there is none in other scenes.
#pragma once

#include "engine/level/display_size.h"

namespace engine {

class PlayNewSceneObjs : public Component {
    COMPONENT(PlayNewSceneObjs, Component)
  public:
    static PlayNewSceneObjs* instance();

    Ref<Camera> GameCamera;
    Ref<DisplaySize> displaySize;
    Ref<Object> mainCanvs;
    Ref<Object> GameHeaderObj, HeaderMovesObj, HeaderTimerObj;  // the top bar and its counters
    Ref<Object> HintHandObj;                                    // the hand of tutorials
    Ref<Object> LevelClearedMessageObj, moveNotEnough;
    Ref<Object> quickEnd, levelEndDlg;
};

}  // namespace engine
