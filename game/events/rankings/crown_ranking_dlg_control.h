// The window of the rankings that the game's server keeps (keys/windows/crownRankingDlg): all players by
// their stars, by their crowns in this period of crown levels, and the player's group there, where places win
// prizes. After a period it shows which prize he has won, and gives it.
//
//   PushEvent("EVENT_OPEN_CROWNRANKING", int(WindowType::CrownRanking), int(CrownRankingType::GroupRanking));
#pragma once

#include "game/events/rankings/ranking_list.h"
#include "game/live/event_time_text.h"
#include "game/ui/opened_for.h"

namespace game {

class CrownRankingDlgControl : public OpenedFor {
    COMPONENT(CrownRankingDlgControl, OpenedFor)
  public:
    enum class WindowType { StarRanking = 0, CrownRanking = 1 };
    enum class CrownRankingType { TotalRanking = 0, GroupRanking = 1, GetAwardGroupRanking = 2 };

    // Rankings of stars exist, and the player has come far enough for them.
    static bool starsAreRanked();

    void openedFor(const engine::Payload& ranking) override;
    void ShowRanking(int tab);  // from the left

    void onCreate() override { events.registerFor(*this); }
    void onStart() override;
    void onUpdate() override;
    void onDestroy() override { events.unregisterFor(*this); }

  private:
    enum Tab { stars, crowns, group, prize };
    static const engine::EventTable<CrownRankingDlgControl> events;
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
