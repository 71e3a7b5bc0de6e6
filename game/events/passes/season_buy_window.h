// The offer of the season's pass (UI/Events/seasonVipBuyDlg): what it brings, and its price. Also for whoever
// runs out of moves.
#pragma once

#include "engine/core/event_system.h"
#include "game/ui/heads/head_picture.h"
#include "platform/drawing/text.h"

namespace game {

using namespace platform;

class SeasonBuyWindow : public Component {
    COMPONENT(SeasonBuyWindow, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onStart() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void buy();

  private:
    static const engine::EventTable<SeasonBuyWindow> events;

    Ref<Object> goods_;      // that come with it at once
    Ref<HeadPicture> head_;  // the player's, in the season's frame
    Ref<Text> priceText_;
};

}  // namespace game
