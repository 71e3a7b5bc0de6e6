// A gift for a video, every ten minutes (game/FreeGift.tsv): what it brings, and its window
// (content/templates/UI/Daily/FreeGift.xml).
#pragma once

#include "engine/core/event_system.h"
#include "platform/drawing/text.h"

namespace game {

using namespace platform;

namespace FreeGift {

double pause();  // seconds until the next one
bool isReady();
// The video was watched: the player gets what Player::freeGift says.
void give();

}  // namespace FreeGift

class FreeGiftWindow : public Component {
    COMPONENT(FreeGiftWindow, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onStart() override;
    void onUpdate() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void watchVideo();

  private:
    static const engine::EventTable<FreeGiftWindow> events;

    Ref<Object> videoButton_, waitButton_, noVideo_;
    Ref<Text> waitText_;
    bool watching_ = false;
};

}  // namespace game
