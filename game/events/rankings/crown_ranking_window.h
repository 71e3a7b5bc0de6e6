// The window of the rankings that the game's server keeps (keys/windows/crownRankingDlg): all players by
// their stars, by their crowns in this period of crown levels, and the player's group there, where places win
// prizes. After a period it shows which prize he has won, and gives it.
//
//   send("EVENT_OPEN_CROWNRANKING", int(WindowType::crownRanking), int(CrownRankingType::groupRanking));
#pragma once

#include "game/events/rankings/ranking_list.h"
#include "game/live/event_time_text.h"
#include "game/ui/opened_for.h"

namespace game {

class CrownRankingWindow : public OpenedFor {
    COMPONENT(CrownRankingWindow, OpenedFor)
  public:
    enum class WindowType { starRanking = 0, crownRanking = 1 };
    enum class CrownRankingType { totalRanking = 0, groupRanking = 1, wonPrize = 2 };

    // Rankings of stars exist, and the player has come far enough for them.
    static bool starsAreRanked();

    void openedFor(const engine::Payload& ranking) override;
    void showRanking(int tab);  // from the left

    void onCreate() override { events.registerFor(*this); }
    void onStart() override;
    void onUpdate() override;
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    enum Tab { stars, crowns, group, prize };
    static const engine::EventTable<CrownRankingWindow> events;
    void answered(Tab tab, bool well);
    void showTabs(bool shown);
    void showPrize();

    Ref<RankingList> list_;
    std::vector<Ref<Object>> tabs_;
    Ref<Object> time_;
    Ref<Object> prize_, place_, goods_;  // of the last period, in place of the list
    Tab shown_ = stars;
    bool crownsOpen_ = false;
};

}  // namespace game
