#include "game/events/king_cup/royal_ranking_control.h"

#include "engine/core/kw_game_data.h"
#include "engine/core/switch_type.h"
#include "game/events/king_cup/king_cup_data.h"
#include "game/events/server_event_process.h"
#include "game/events/server_races.h"
#include "game/live/places.h"
#include "game/live/switch_runtime_man.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"

namespace game {

DESCRIBE(RoyalRankingDlgCtrl) {
    using C = RoyalRankingDlgCtrl;
    c.field("list", &C::list_).field("time", &C::time_).field("buttonText", &C::buttonText_);
    c.operation("OnButtonClick", &C::OnButtonClick).operation("OnHelpBtnClick", &C::OnHelpBtnClick);
}

DESCRIBE(RoyalRankingTipCtrl) {
    c.field("prizes", &RoyalRankingTipCtrl::prizes_);
    c.operation("OnStartBtnClick", &RoyalRankingTipCtrl::OnStartBtnClick);
}

namespace {

KingCupData& cup() { return KingCupData::Instance(); }

// The first point, won in the first level that has the cup.
bool isFirstOfAll() {
    const int from = SwitchRuntimeMan::Instance().GetOpenLevel(engine::GameEnum::switchType::GoldenCupRace);
    return cup().kingCupInfo.count == 1 && engine::KwGameData::CurrentLevel == from;
}

}  // namespace

const engine::EventTable<RoyalRankingDlgCtrl> RoyalRankingDlgCtrl::events = {
    {"EVENT_GET_KINGCUPRANKING_COMPLETE",
     [](RoyalRankingDlgCtrl& window, const engine::Payload& p) { window.show(p[0].asBool()); }},
};

void RoyalRankingDlgCtrl::onStart() {
    const ServerKingCupInfo& info = cup().kingCupInfo;
    isOver_ = cup().isOver();
    if (isOver_) {
        time_->showOver();
        cup().toldRound = info.round;
    }
    buttonText_->setText(!isOver_        ? "IDS_UI_PLAY"
                         : cup().isWon() ? "IDS_COMMON_STARAWARD_WIN_7"
                                         : "IDS_COMMON_CONFIRM");
    list_->wait();
    // However the result is closed, it has been seen.
    object().get<Popup>()->closeCallBack = [over = isOver_](bool) {
        if (over) ServerEventProcess::GetKingCupAward();
    };
    ServerEventProcess::GetKingCupGroupInfo();
    if (isFirstOfAll()) OnHelpBtnClick();
}

void RoyalRankingDlgCtrl::OnHelpBtnClick() { PopupCreate::OpenOnce("UI/Events/kingCupHelp", "CanvasH2"); }

void RoyalRankingDlgCtrl::show(bool answered) {
    const ServerKingCupInfo& own = cup().kingCupInfo;
    list_->show({"targetDone", KingCupData::GetInfo}, cup().serverKingCupPlayerInfos,
                Places::self(own.count, own.rank), answered);
    list_->ToOwnRow();
}

void RoyalRankingDlgCtrl::OnButtonClick() {
    if (isOver_)
        object().get<Popup>()->Close();
    else
        ServerRaces::play(object());
}

void RoyalRankingTipCtrl::onStart() {
    cup().offeredRound = cup().activityData.openIndex;
    constexpr int shared = KingCupData::firstShared;
    for (int place = 1; place <= shared; ++place)
        if (const auto* goods = KingCupData::GetInfo(place))
            Places::addPrize(*prizes_, place, *goods, place == shared ? KingCupData::lastPrize : 0);
}

void RoyalRankingTipCtrl::OnStartBtnClick() { ServerRaces::play(object()); }

}  // namespace game
