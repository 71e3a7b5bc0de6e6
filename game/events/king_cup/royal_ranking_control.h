// The windows of the King's Cup: the ranking of the player's group, which is also where he takes his prize
// (UI/Events/kingCupPop), and what the cup is about, for who isn't ranked yet (UI/Events/kingCupTipPop).
#pragma once

#include "engine/core/event_system.h"
#include "game/events/event_time_text.h"
#include "game/ui/head_control.h"
#include "platform/ui/scroll_view.h"

namespace game {

struct Ranked;

class RoyalRankingDlgCtrl : public Component {
    COMPONENT(RoyalRankingDlgCtrl, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onStart() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void OnButtonClick();

  private:
    static const engine::EventTable<RoyalRankingDlgCtrl> events;
    void show();
    Sequence showOwnPlace();

    Ref<Object> rows_, own_;  // the ranking, and the player's row, which always shows
    Ref<Object> waiting_;     // for the server
    Ref<EventTimeText> time_;
    Ref<ScrollView> scroll_;
    Ref<Text> buttonText_;
    bool isOver_ = false;
};

class RoyalRankingItemControl : public Component {
    COMPONENT(RoyalRankingItemControl, Component)
  public:
    void show(const Ranked& player, bool own);

  private:
    Ref<HeadControl> head_;
    Ref<Text> nickNameText_, countText_;
    Ref<Image> ground_;
    Ref<Object> place_, goods_;
};

class RoyalRankingTipCtrl : public Component {
    COMPONENT(RoyalRankingTipCtrl, Component)
  public:
    void onStart() override;
    void OnStartBtnClick();

  private:
    Ref<Object> prizes_;
};

}  // namespace game
