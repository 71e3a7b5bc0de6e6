// The fixed objects of the play scene, for everybody who must find them. Stands on the scene's object of the
// same name; there is none in other scenes.
#pragma once

#include "engine/level/board_camera.h"

namespace engine {

class PlayScene : public Component {
    COMPONENT(PlayScene, Component)
  public:
    static PlayScene* instance();

    Ref<Camera> gameCamera;
    Ref<BoardCamera> boardCamera;
    Ref<Object> mainCanvas;
    Ref<Object> topBar, movesCounter, timeCounter;  // the top bar and its counters
    Ref<Object> guideHand;                          // the hand of tutorials
    Ref<Object> levelClearedMessage, moveNotEnough;
    Ref<Object> quickEnd, levelEndWindow;
};

}  // namespace engine
