// What the boosters do to the board that the player aims at it: the glove sweeps a column, the cross a row,
// the hammer strikes one cell. The controller tells by events where.
#pragma once

#include "engine/core/event_system.h"

namespace game {

using namespace platform;

class AimedBoosters : public Component {
    COMPONENT(AimedBoosters, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    static const engine::EventTable<AimedBoosters> events;
    void useGlove(int column);
    Sequence sweepColumn(int column);
    Sequence sweepRow(int row);
    Sequence strike(int column, int row);
    Sequence hitTarget(int column, int row);
};

}  // namespace game
