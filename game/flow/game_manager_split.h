// The game's half of the level controller: what this game adds to a level that the engine runs. It stands in
// the play scene and hears of everything on the event bus.
#pragma once

#include "engine/core/event_system.h"

namespace game {

using namespace platform;

class GameManagerSplit : public Component {
    COMPONENT(GameManagerSplit, Component)
  public:
    static inline Ref<GameManagerSplit> current;
    static constexpr float CAMERA_Y_OFFSET_BANNER = -0.6f;

    void onCreate() override;
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    void startLevel(const engine::Payload& payload);
    void fitCamera(float offset) const;

    static const engine::EventTable<GameManagerSplit> events;
};

}  // namespace game
