#include "game/events/king_cup/royal_ranking_control.h"

#include <algorithm>

#include "game/events/king_cup/king_cup_data.h"
#include "game/events/places.h"
#include "game/events/server_races.h"
#include "game/online/server_event_process.h"
#include "game/ui/popup.h"

namespace game {

DESCRIBE(RoyalRankingDlgCtrl) {
    using C = RoyalRankingDlgCtrl;
    c.field("rows", &C::rows_).field("own", &C::own_).field("waiting", &C::waiting_);
    c.field("time", &C::time_).field("scroll", &C::scroll_).field("buttonText", &C::buttonText_);
    c.operation("OnButtonClick", &C::OnButtonClick);
}

DESCRIBE(RoyalRankingItemControl) {
    using C = RoyalRankingItemControl;
    c.field("head", &C::head_).field("nickNameText", &C::nickNameText_).field("countText", &C::countText_);
    c.field("ground", &C::ground_).field("place", &C::place_).field("goods", &C::goods_);
}

DESCRIBE(RoyalRankingTipCtrl) {
    c.field("prizes", &RoyalRankingTipCtrl::prizes_);
    c.operation("OnStartBtnClick", &RoyalRankingTipCtrl::OnStartBtnClick);
}

namespace {

const KingCupData& cup() { return KingCupData::Instance(); }

void addRow(Object& parent, const Ranked& player, bool own) {
    clone(Template("UI/Events/RoyalRankingItem"), &parent)->get<RoyalRankingItemControl>()->show(player, own);
}

}  // namespace

const engine::EventTable<RoyalRankingDlgCtrl> RoyalRankingDlgCtrl::events = {
    {"EVENT_GET_KINGCUPRANKING_COMPLETE",
     [](RoyalRankingDlgCtrl& window, const engine::Payload&) { window.show(); }},
};

void RoyalRankingDlgCtrl::onStart() {
    const ServerKingCupInfo& info = cup().kingCupInfo;
    isOver_ = cup().isOver();
    if (isOver_) time_->showOver();
    buttonText_->setText(!isOver_                          ? "IDS_UI_PLAY"
                         : KingCupData::GetInfo(info.rank) ? "IDS_COMMON_STARAWARD_WIN_7"
                                                           : "IDS_COMMON_CONFIRM");
    addRow(*own_, Places::self(info.count, info.rank), true);
    // However the result is closed, it has been seen.
    object().get<Popup>()->closeCallBack = [over = isOver_](bool) {
        if (over) ServerEventProcess::GetKingCupAward();
    };
    ServerEventProcess::GetKingCupGroupInfo();
}

void RoyalRankingDlgCtrl::show() {
    waiting_->setActive(false);
    while (rows_->childCount() > 0) destroyNow(rows_->child(0));
    const int own = cup().kingCupInfo.rank;
    for (const Ranked& player : cup().serverKingCupPlayerInfos)
        addRow(*rows_, player.rank == own ? Places::self(player.count, own) : player, player.rank == own);
    start(showOwnPlace());
}

Sequence RoyalRankingDlgCtrl::showOwnPlace() {
    co_await nextFrame();  // until the rows have their places
    const int last = rows_->childCount() - 1,
              own = std::clamp(cup().kingCupInfo.rank - 1, 0, std::max(last, 0));
    if (last > 0) scroll_->setVerticalPosition(1 - float(own) / float(last));
}

void RoyalRankingDlgCtrl::OnButtonClick() {
    if (isOver_)
        object().get<Popup>()->Close();
    else
        ServerRaces::play(object());
}

void RoyalRankingItemControl::show(const Ranked& player, bool own) {
    Places::showPlayer(*head_, *nickNameText_, player);
    Places::show(*place_, player.rank);
    countText_->setText(std::to_string(player.count));
    ground_->picture = Picture(own ? "shopCard_gold" : "shopCard_neutral");
    if (const auto* goods = KingCupData::GetInfo(player.rank)) Places::showGoods(*goods_, *goods);
}

void RoyalRankingTipCtrl::onStart() {
    constexpr int shared = KingCupData::firstShared;
    for (int place = 1; place <= shared; ++place)
        if (const auto* goods = KingCupData::GetInfo(place))
            Places::addPrize(*prizes_, place, *goods, place == shared ? KingCupData::lastPrize : 0);
}

void RoyalRankingTipCtrl::OnStartBtnClick() { ServerRaces::play(object()); }

}  // namespace game
