// A gift for a video, every ten minutes (game/FreeGift.tsv): what it brings, and its window
// (content/templates/UI/Daily/FreeGift.xml).
#pragma once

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
    void onCreate() override;
    void onStart() override;
    void onUpdate() override;
    void watchVideo();

  private:
    Ref<Object> videoButton_, waitButton_, noVideo_;
    Ref<Text> waitText_;
    bool watching_ = false;
};

}  // namespace game
