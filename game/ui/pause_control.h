// The window that holds a level up, and the one that ends the program.
#pragma once

#include <optional>

#include "engine/core/event_system.h"
#include "engine/level/pause_hold.h"

namespace game {

using namespace platform;

class PauseControl : public Component {
    COMPONENT(PauseControl, Component)
  public:
    void onCreate() override;
    void onEnable() override;
    void onDestroy() override { events.unregisterFor(*this); }

    void GameContinue();
    void GameQuit();  // asks what it would cost to leave the level

  private:
    static const engine::EventTable<PauseControl> events;
    std::optional<engine::PauseHold> pause_;
};

class OutControl : public Component {
    COMPONENT(OutControl, Component)
  public:
    void QuitGame();
};

}  // namespace game
