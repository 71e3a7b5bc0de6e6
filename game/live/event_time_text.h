// Beside a Text in an event's window: how long the event still lasts.
//
//   <EventTimeText event="turtleRace"/>
#pragma once

#include "engine/core/game_enum.h"
#include "platform/scene/component.h"

namespace game {

class EventTimeText : public Component {
    COMPONENT(EventTimeText, Component)
  public:
    std::string event;  // its name in Switch.tsv

    void showOver();  // that of a period before this one
    void onStart() override;
    void onUpdate() override;

  private:
    engine::GameEnum::Feature type_{};
    int shown_ = -1;
};

}  // namespace game
