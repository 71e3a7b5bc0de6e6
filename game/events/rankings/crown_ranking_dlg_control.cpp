#include "game/events/rankings/crown_ranking_dlg_control.h"

#include "engine/core/engine_config.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/events/crown_levels/crown_levels.h"
#include "game/events/crown_levels/loop_level_data.h"
#include "game/events/server_event_process.h"
#include "game/live/event_button.h"
#include "game/live/places.h"
#include "game/online/kw_client.h"
#include "game/player/user_data_handle.h"
#include "game/ui/popup.h"
#include "platform/ui/button.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(CrownRankingDlgControl) {
    using C = CrownRankingDlgControl;
    c.field("list", &C::list_).field("tabs", &C::tabs_).field("time", &C::time_);
    c.field("prize", &C::prize_).field("place", &C::place_).field("goods", &C::goods_);
    c.operation("ShowRanking", &C::ShowRanking);
}

const engine::EventTable<CrownRankingDlgControl> CrownRankingDlgControl::events = {
    {"EVENT_GET_STARRANKING_COMPLETE",
     [](CrownRankingDlgControl& w, const engine::Payload& p) { w.answered(stars, p[0].asBool()); }},
    {"EVENT_GET_CROWNRANKING_COMPLETE",
     [](CrownRankingDlgControl& w, const engine::Payload& p) { w.answered(crowns, p[0].asBool()); }},
    {"EVENT_GET_CROWNGROUPRANKING_COMPLETE",
     [](CrownRankingDlgControl& w, const engine::Payload& p) { w.answered(group, p[0].asBool()); }},
};

namespace {

const Kw_ServerGameData& server() { return Kw_ServerGameData::Instance(); }
int ownStars() { return engine::VavaraZodadaData::Instance().StarAllNumber(); }
int ownCrowns() { return LoopLevelData::Instance().crownCount; }

struct Ranking {
    RankingKind kind;
    bool (*ask)();  // the server; an event follows in any case
    int reported;
    const std::vector<Ranked> Kw_ServerGameData::*players;
    int Kw_ServerGameData::*place;
    int (*count)();
};
// In the order of the tabs.
const Ranking rankings[] = {
    {{"starGold"},
     ServerEventProcess::SendRequestStarRanking,
     1,
     &Kw_ServerGameData::starRankings,
     &Kw_ServerGameData::starRank,
     ownStars},
    {{"crown"},
     ServerEventProcess::SendRequestCrownRanking,
     2,
     &Kw_ServerGameData::crownRankings,
     &Kw_ServerGameData::crownRank,
     ownCrowns},
    {{"crown", GetCrownGroupAward},
     ServerEventProcess::SendRequestCrownGroupRanking,
     2,
     &Kw_ServerGameData::crownGroupRankings,
     &Kw_ServerGameData::curCrownGroupRank,
     ownCrowns},
};

const EventButton button({.window = "keys/windows/crownRankingDlg",
                          .picture = "ranking",
                          .shown = CrownRankingDlgControl::starsAreRanked,
                          .leavesWhenIdle = true});

}  // namespace

bool CrownRankingDlgControl::starsAreRanked() {
    const int from = engine::Engine::Instance().engineConfig.GetInt("RankingOpenLevel");
    return Kw_Client::hasServer() && engine::VavaraZodadaData::Instance().openedLevel >= from;
}

void CrownRankingDlgControl::openedFor(const engine::Payload& ranking) {
    if (ranking[0].as<WindowType>() == WindowType::StarRanking) return;
    constexpr Tab tabOf[] = {crowns, group, prize};  // by CrownRankingType
    shown_ = tabOf[std::clamp(ranking[1].asInt(), 0, 2)];
}

void CrownRankingDlgControl::onStart() {
    crownsOpen_ = CrownLevels::areRanked();
    showTabs(crownsOpen_ && shown_ != prize);
    prize_->setActive(shown_ == prize);
    list_->object().setActive(shown_ != prize);
    if (shown_ == prize)
        showPrize();
    else
        ShowRanking(crownsOpen_ ? shown_ : stars);
}

// The period may end while the window is open.
void CrownRankingDlgControl::onUpdate() {
    if (shown_ == prize || !crownsOpen_ || CrownLevels::areRanked()) return;
    crownsOpen_ = false;
    showTabs(false);
    ShowRanking(stars);
}

// A single ranking takes their place, too.
void CrownRankingDlgControl::showTabs(bool shown) {
    constexpr float height = 122;
    for (const Ref<Object>& tab : tabs_) tab->setActive(shown);
    if (shown) return;
    LayoutRect& list = *list_->object().rect();
    list.setAnchoredPosition(list.anchoredPosition() + Vec2{0, height / 2});
    list.setSize(list.size() + Vec2{0, height});
}

void CrownRankingDlgControl::ShowRanking(int tab) {
    shown_ = Tab(std::clamp<int>(tab, stars, group));
    for (size_t i = 0; i < tabs_.size(); ++i) {
        const bool chosen = int(i) == shown_;
        tabs_[i]->get<Button>()->setInteractable(!chosen);
        tabs_[i]->get<Image>()->picture = Picture(chosen ? "button_special" : "button_neutral");
    }
    time_->setActive(shown_ != stars);
    list_->wait();
    rankings[shown_].ask();
    UserDataHandle::SendRankData(rankings[shown_].reported);
}

void CrownRankingDlgControl::answered(Tab tab, bool well) {
    if (tab != shown_) return;  // the player looks at another one by now
    const Ranking& ranking = rankings[tab];
    list_->show(ranking.kind, server().*ranking.players,
                Places::self(ranking.count(), server().*ranking.place), well);
}

// However the window is closed, the prize is the player's then.
void CrownRankingDlgControl::showPrize() {
    time_->setActive(false);
    const int rank = CrownLevels::groupPrizeRank();
    Places::show(*place_, rank);
    if (const auto* goods = GetCrownGroupAward(rank)) Places::showGoods(*goods_, *goods);
    object().get<Popup>()->closeCallBack = [](bool) { ServerEventProcess::C2S_GetCrownGroupAward(); };
}

}  // namespace game
