// The window of the discount pack (UI/Events/LimitedTimeGift). It closes with its offer.
#pragma once

#include "engine/core/event_system.h"
#include "platform/drawing/text.h"

namespace game {

using namespace platform;

class DiscountPackWindow : public Component {
    COMPONENT(DiscountPackWindow, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onStart() override;
    void onUpdate() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void buy();

  private:
    static const engine::EventTable<DiscountPackWindow> events;
    void close();

    Ref<Object> goods_;
    Ref<Text> timeText_, cashText_;
    int shownSecond_ = -2;
};

}  // namespace game
