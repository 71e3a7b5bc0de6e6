// The end of a volcano trip (UI/Events/VolcanoEndWindow): who has made it, and the player's share of the
// coins. They are his already; taking them makes them fly.
#pragma once

#include "game/ui/heads/head_picture.h"
#include "platform/drawing/text.h"

namespace game {

class VolcanoEndWindow : public Component {
    COMPONENT(VolcanoEndWindow, Component)
  public:
    void onCreate() override;
    void onStart() override;
    void takeCoins();  // takes them

  private:
    Sequence showFinishers();
    Sequence collect();

    std::vector<Ref<HeadPicture>> otherHeard_;  // the other finishers
    Ref<Text> text_, coinText_, localization_;
    Ref<Object> coinIcon_, coinSource_, playButton_;
    int startGoldNum_ = 0, endGoldNum_ = 0;
};

}  // namespace game
