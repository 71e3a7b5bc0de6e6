#include "game/level_end/watch_ad_buy_five_moves.h"

#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "game/boosters/begin_item_win.h"
#include "game/config/localization.h"
#include "game/level_end/loading_board.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/user_data_handle.h"
#include "game/ui/popup.h"

namespace game {

DESCRIBE(WatchAdBuyFiveMoves) {
    c.field("watchAdBtn", &WatchAdBuyFiveMoves::watchAdBtn_);
    c.field("movesText", &WatchAdBuyFiveMoves::movesText_);
    c.operation("OnWatchAdBtnClick", &WatchAdBuyFiveMoves::OnWatchAdBtnClick);
}

namespace {

constexpr std::string_view videoForMoves = "AddMoves5";
engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
bool videoReady() { return MyAdRotator::current && MyAdRotator::current->IsVideoLoaded(); }

}  // namespace

const engine::EventTable<WatchAdBuyFiveMoves> WatchAdBuyFiveMoves::events = {
    {"EVENT_AWARD_ADVIDEO_COMPLETE",
     [](WatchAdBuyFiveMoves& window, const engine::Payload& p) {
         if (p[0].asText() == videoForMoves) window.AdMobVideoBack();
     }},
    // Without a reward the player may still go on without it.
    {"EVENT_AWARD_ADVIDEO_CLOSE",
     [](WatchAdBuyFiveMoves& window, const engine::Payload&) { window.begun_ = false; }},
};

void WatchAdBuyFiveMoves::onCreate() {
    events.registerFor(*this);
    movesText_->setText(Localization::With("IDS_UI_MORE_MOVES", 5));
}

void WatchAdBuyFiveMoves::onUpdate() { watchAdBtn_->setInteractable(!begun_ && videoReady()); }

void WatchAdBuyFiveMoves::OnWatchAdBtnClick() {
    if (begun_ || !videoReady()) return;
    begun_ = true;
    player().VideoRequestType = videoForMoves;
    MyAdRotator::current->ShowVideoFast();
}

void WatchAdBuyFiveMoves::AdMobVideoBack() {
    Popup& popup = *object().get<Popup>();
    if (popup.closing()) return;
    popup.Close();
    LoadingBoard::countVideoForMoves();
    if (engine::GameManager::current) ++engine::GameManager::current->UseItemNum[7];
    UserDataHandle::count(player().isLoopLevel() ? UserDataHandle::topLevelMovesAd
                                                 : UserDataHandle::mainLevelMovesAd);
    BeginItemWinControl::BuyMoveShowItem({{int(engine::GameEnum::propsType::fiveMove), 1}});
}

}  // namespace game
