#include "game/level_end/loading_board.h"

#include "engine/core/hooks.h"
#include "engine/core/play_sound.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/level_save_data.h"
#include "game/boosters/begin_item_win.h"
#include "game/config/localization.h"
#include "game/hooks.h"
#include "game/hud/header_moves.h"
#include "game/level_end/loading_board_packs.h"
#include "game/online/fire_base_ab_version.h"
#include "game/player/my_ad_rotator.h"
#include "game/shop/coin_shop.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/drawing/clip_area.h"
#include "platform/scene/world.h"

namespace game {

static const Hooks::Fill goingOn(Hooks::levelGoesOn, [] {
    if (auto* board = findComponent<LoadingBoard>()) board->goOn();
});

using engine::GameManager;
using engine::KwMapData;
using enum engine::GameEnum::GameModes;

DESCRIBE(LoadingBoard) {
    using C = LoadingBoard;
    c.field("buyMoveItems", &C::buyMoveItems_).field("buyMoveItem", &C::buyMoveItem_);
    c.field("movesText", &C::movesText_);
    c.field("BuyCostText", &C::BuyCostText_).field("fiveMoveItemCountText", &C::fiveMoveItemCountText_);
    c.field("noFreeObj", &C::noFreeObj_).field("targets", &C::targets_);
    c.field("VideoAddMoveObj", &C::VideoAddMoveObj_).field("winStreakRoot", &C::winStreakRoot_);
    c.operation("AddExtraMovesClick", &C::AddExtraMovesClick).operation("CloseWin", &C::CloseWin);
    c.operation("PlayVideoAdClick", &C::PlayVideoAdClick);
}

void LoadingBoard::onCreate() {
    events.registerFor(*this);
    engine::playSound("DialogOpen");
    Popup& popup = *object().get<Popup>();
    popup.closeCallBack = [&popup](bool esc) {
        if (!esc) return;
        KwMapData::Instance().setGameMode(OutOfMoves);
        popup.keepDark();
    };
    popup.replaceClose = [this] { CloseWin(); };
    auto target = KwMapData::Instance().targetInfoDict.begin();
    for (const Ref<FruitCounter>& counter : targets_) {
        const bool used = target != KwMapData::Instance().targetInfoDict.end();
        counter->object().setActive(used);
        if (used) counter->SetObstacleName((target++)->second);
    }
    offer_ = MoveOffer::next();
    ShowBuyMoveItem();
    if (MyAdRotator::current && !MyAdRotator::current->IsVideoLoaded()) MyAdRotator::current->RequestVideo();
    refreshVideo();
    if (!engine::VavaraZodadaData::Instance().isTowerLevel()) SetFailPackActive();
}

// Packs for money, below the board, in builds that have them.
void LoadingBoard::SetFailPackActive() {
    constexpr float spaceForPacks = 170;
    const bool offered = FireBaseABVersion::GetABValue(FireBaseABVersion::AB_SHOW_FAIL_PACK) == 1;
    if (!offered || BoardOffer::cards().empty()) return;
    clone(Template("UI/Play/FailPacks"), &object());
    object().setLocalPosition(object().localPosition() + Vec3{0, spaceForPacks, 0});
    object().child("Figure")->setActive(false);  // there is no room left for it
}

void LoadingBoard::ShowBuyMoveItem() {
    int moves = 0;
    for (const engine::GameItemConf& good : offer_.goods) {
        moves += HeaderMoves::movesOf(good.props()) * good.num;
        Object* item = clone(buyMoveItem_, buyMoveItems_.get());
        if (item) item->get<ItemIconControl>()->SetInfo(good, false, good.num > 1);
    }
    if (movesText_) movesText_->setText(Localization::With("IDS_UI_MORE_MOVES", moves));
    const bool coins = offer_.pay == MoveOffer::Pay::coins;
    if (noFreeObj_) noFreeObj_->setActive(coins);
    if (fiveMoveItemCountText_ && offer_.pay == MoveOffer::Pay::ownGood) {
        fiveMoveItemCountText_->setText(std::to_string(MoveOffer::ownFiveMoves()));
        fiveMoveItemCountText_->object().parent()->setActive(true);
    }
    if (BuyCostText_)
        BuyCostText_->setText(coins                                   ? std::to_string(offer_.cost)
                              : offer_.pay == MoveOffer::Pay::nothing ? "IDS_UI_FREE"
                                                                      : "IDS_UI_PLAY_ON");
}

void LoadingBoard::AddExtraMovesClick() {
    if (object().get<Popup>()->closing()) return;
    if (!offer_.take()) {
        start(standBehindShop());
        return;
    }
    engine::playSound(offer_.pay == MoveOffer::Pay::coins ? "UI_CoinSpend" : "buttonClick");
    saveLevel();
    BeginItemWinControl::BuyMoveShowItem(offer_.goods);
    Popup& popup = *object().get<Popup>();
    popup.quiet = true;  // what was bought is heard
    popup.Close();
}

void LoadingBoard::goOn() {
    offer_.withdraw();
    saveLevel();
    object().get<Popup>()->Close();
}

void LoadingBoard::saveLevel() {
    if (!GameManager::current) return;
    engine::LevelSaveDataHandler& save = engine::LevelSaveDataHandler::Instance();
    save.TakeLevelSnapshot(*GameManager::current);
    save.Save();
}

// For coins.
Sequence LoadingBoard::standBehindShop() {
    const Ref<Object> shop = CoinShop::askFor(offer_.missing());
    if (!shop) co_return;
    float& alpha = object().get<OpacityGroup>()->alpha;
    alpha = 0;
    co_await until([shop] { return !shop; });
    alpha = 1;
}

void LoadingBoard::CloseWin() {
    if (!winStreakRoot_ || !winStreakRoot_->holdsBack()) object().get<Popup>()->Close(true);
}

// The last target may be met by what was still in the air.
void LoadingBoard::onUpdate() {
    refreshVideo();
    Popup& popup = *object().get<Popup>();
    if (!popup.closing() && engine::KwMapDataDelegate::Instance().Level_IsLevelCompleted()) popup.Close();
}

}  // namespace game
