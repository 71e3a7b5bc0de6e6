// The windows of the King's Cup: the ranking of the player's group, which is also where he takes his prize
// (UI/Events/kingCupPop), and what the cup is about, for who isn't ranked yet (UI/Events/kingCupTipPop).
#pragma once

#include "game/events/rankings/ranking_list.h"
#include "game/live/event_time_text.h"

namespace game {

class RoyalRankingDlgCtrl : public Component {
    COMPONENT(RoyalRankingDlgCtrl, Component)
  public:
    void onCreate() override { events.registerFor(*this); }
    void onStart() override;
    void onDestroy() override { events.unregisterFor(*this); }
    void OnButtonClick();
    void OnHelpBtnClick();

  private:
    static const engine::EventTable<RoyalRankingDlgCtrl> events;
    void show(bool answered);

    Ref<RankingList> list_;
    Ref<EventTimeText> time_;
    Ref<Text> buttonText_;
    bool isOver_ = false;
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
