// The things that a level drops for live events, in one place one after another, and how long they count
// twice.
#pragma once

#include "game/boosters/level_start_view.h"
#include "platform/drawing/image.h"
#include "platform/drawing/text.h"

namespace game {

class DropItemDisplay : public Component {
    COMPONENT(DropItemDisplay, Component)
  public:
    void show(std::vector<EventDrop> items);  // hidden when there are none

    void onUpdate() override;

  private:
    Sequence cycle();
    void showOne(const EventDrop& item);

    std::vector<EventDrop> items_;
    int secondsLeft_ = -1;  // that they count twice, as shown
    Ref<Image> dropIcon_;
    Ref<Text> dropNum_, doubleTimeText_;
    Ref<Object> doubleTime_;
};

}  // namespace game
