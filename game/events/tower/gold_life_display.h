// The player's lives for the tower and the time until the next one, in its window and before its levels
// (UI/Events/GoldLife). The plus sells more.
#pragma once

#include "engine/core/event_system.h"
#include "platform/drawing/text.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace platform;

class GoldLifeDisplay : public Component {
    COMPONENT(GoldLifeDisplay, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onUpdate() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void buyGoldLife();

  private:
    static const engine::EventTable<GoldLifeDisplay> events;

    Ref<Text> lifeText_, timerText_;
    Ref<ClipPlayer> heart_;
    Ref<Object> buyImage_;
    int shownLives_ = -1, shownSecond_ = -1;
};

}  // namespace game
