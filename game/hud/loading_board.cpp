#include "game/hud/loading_board.h"

#include "engine/core/configure.h"
#include "engine/core/kw_game_data.h"
#include "engine/level/game_manager.h"
#include "game/boosters/begin_item_win.h"
#include "game/flow/game_level_save_data.h"
#include "game/flow/game_manager_split.h"
#include "game/ui/item_icon_control.h"
#include "game/ui/popup.h"

namespace game {

using engine::GameManager;
using engine::KwMapData;
using enum engine::GameEnum::GameModes;

DESCRIBE(LoadingBoard) {
    using C = LoadingBoard;
    c.field("buyMoveItems", &C::buyMoveItems_).field("buyMoveItem", &C::buyMoveItem_);
    c.field("BuyCostText", &C::BuyCostText_);
    c.field("noFreeObj", &C::noFreeObj_).field("targets", &C::targets_);
    c.operation("AddExtraMovesClick", &C::AddExtraMovesClick).operation("CloseWin", &C::CloseWin);
}

void LoadingBoard::onCreate() {
    engine::EventSystem::Instance().PushEvent("EVENT_AUDIO_PLAY_BY_KEY", "DialogOpen");
    object().get<Popup>()->closeCallBack = [](bool esc) {
        if (esc) KwMapData::Instance().gameMode = OutOfMoves;
    };
    auto target = KwMapData::Instance().targetInfoDict.begin();
    for (const Ref<FruitCounter>& counter : targets_) {
        const bool used = target != KwMapData::Instance().targetInfoDict.end();
        counter->object().setActive(used);
        if (used) counter->SetObstacleName((target++)->second);
    }
    offer_ = MoveOffer::next();
    ShowBuyMoveItem();
}

void LoadingBoard::ShowBuyMoveItem() {
    for (const engine::GameItemConf& good : offer_.goods) {
        Object* item = clone(buyMoveItem_, buyMoveItems_.get());
        if (item) item->get<ItemIconControl>()->SetInfo(good, false, good.num > 1);
    }
    const bool coins = offer_.pay == MoveOffer::Pay::coins;
    if (noFreeObj_) noFreeObj_->setActive(coins);
    if (BuyCostText_)
        BuyCostText_->setText(coins                                   ? std::to_string(offer_.cost)
                              : offer_.pay == MoveOffer::Pay::nothing ? "IDS_UI_FREE"
                                                                      : "IDS_UI_PLAY_ON");
}

void LoadingBoard::AddExtraMovesClick() {
    if (object().get<Popup>()->closing()) return;
    if (!offer_.take()) {
        if (GameManagerSplit* level = GameManagerSplit::current.get()) level->OpenShopWin();
        return;
    }
    if (offer_.pay == MoveOffer::Pay::coins)
        engine::EventSystem::Instance().PushEvent("EVENT_AUDIO_PLAY_BY_KEY", "UI_CoinSpend");
    BeginItemWinControl::BuyMoveShowItem(offer_.goods);
    object().get<Popup>()->Close();
}

void LoadingBoard::KeepWatchedVideo() {
    constexpr double enough = 10;
    if (InLoadingBoardAD && Clock::shared().local().secondsSince(WatchAdTime) >= enough)
        Settings::shared().setInt(GameLevelSaveData::LoadingBoardAdPlayMore10Sec, 1);
}

bool LoadingBoard::GiveKeptMoves() {
    Settings& settings = Settings::shared();
    if (settings.getInt(GameLevelSaveData::LoadingBoardAdPlayMore10Sec) != 1) return false;
    settings.setInt(GameLevelSaveData::LoadingBoardAdPlayMore10Sec, 0);
    engine::Configure& attempt = engine::Configure::Instance();
    const int level = engine::KwGameData::CurrentLevel;
    const bool another = attempt.AddMoveFailId != 0 && attempt.AddMoveFailId != level;
    attempt.AddMoveTimes = another ? 0 : attempt.AddMoveTimes + 1;
    attempt.AddMoveFailId = level;
    BeginItemWinControl::BuyMoveShowItem({{int(engine::GameEnum::propsType::threeMove), 1}});
    return true;
}

void LoadingBoard::CloseWin() { object().get<Popup>()->Close(true); }

// The last target may be met by what was still in the air.
void LoadingBoard::onUpdate() {
    GameManager* controller = GameManager::current.get();
    Popup& popup = *object().get<Popup>();
    if (popup.closing() || !controller || !controller->getLevel()->IsGetAllTarget()) return;
    controller->setGameMode(Play);
    if (controller->IsLevelCompleted())
        popup.Close();
    else
        controller->setGameMode(Paused);
}

}  // namespace game
