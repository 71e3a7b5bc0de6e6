// The end of a volcano trip (UI/Events/VolcanoClosing): who has made it, and the player's share of the coins.
// They are his already; taking them makes them fly.
#pragma once

#include "game/ui/heads/head_control.h"
#include "platform/drawing/text.h"

namespace game {

class VolcanoClosing : public Component {
    COMPONENT(VolcanoClosing, Component)
  public:
    void onCreate() override;
    void onStart() override;
    void OnPlayBtn();  // takes them

  private:
    Sequence PlayAni();
    Sequence collect();

    std::vector<Ref<HeadControl>> otherHeard_;  // the other finishers
    Ref<Text> showtext_, cointext_, localization_;
    Ref<Object> TopsGold_, ShowObj_, PlayButton_;
    int startGoldNum_ = 0, endGoldNum_ = 0;
};

}  // namespace game
