// The window that holds a level up, and the one that ends the program.
#pragma once

#include <optional>

#include "engine/level/pause_hold.h"

namespace game {

class PauseWindow : public Component {
    COMPONENT(PauseWindow, Component)
  public:
    static inline Ref<PauseWindow> current;

    void onCreate() override { current = this; }
    void onEnable() override;

    void resume();
    void quitLevel();  // asks what it would cost to leave the level
    void giveWay();    // to the start window: there is nothing to go on with

  private:
    std::optional<engine::PauseHold> pause_;
};

class QuitWindow : public Component {
    COMPONENT(QuitWindow, Component)
  public:
    void quitGame();
};

}  // namespace game
