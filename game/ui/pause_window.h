// The window that holds a level up, and the one that ends the program.
#pragma once

#include <optional>

#include "engine/core/event_system.h"
#include "engine/level/pause_hold.h"

namespace game {

using namespace platform;

class PauseWindow : public Component {
    COMPONENT(PauseWindow, Component)
  public:
    void onCreate() override;
    void onEnable() override;
    void onDestroy() override { events.unregisterFor(*this); }

    void resume();
    void quitLevel();  // asks what it would cost to leave the level

  private:
    static const engine::EventTable<PauseWindow> events;
    std::optional<engine::PauseHold> pause_;
};

class QuitWindow : public Component {
    COMPONENT(QuitWindow, Component)
  public:
    void quitGame();
};

}  // namespace game
