#include "game/shop/shop_life_control.h"

#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/event_system.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/flow/rozoza_dori_data.h"
#include "game/map/life.h"
#include "game/ui/localization.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/base/log.h"

namespace game {

using namespace engine::GameEnum;

DESCRIBE(ShopLifeControl) {
    using C = ShopLifeControl;
    c.field("startsLevel", &C::startsLevel).field("GoldBuyBtn", &C::GoldBuyBtn_);
    c.field("recoveryCost", &C::recoveryCost_).field("lifeNumText", &C::lifeNumText_);
    c.field("NextLifeTime", &C::NextLifeTime_);
    c.operation("GoldBuyLifeClick", &C::GoldBuyLifeClick);
}

int ShopLifeControl::price() {
    constexpr int allLives = 22;  // row of the coin shop
    const GoldShopConf* row = ConfigManager::Instance().goldShopConfMan.GetInfo(allLives);
    return row ? row->cost() : engine::Engine::Instance().engineConfig.GetInt("recoveryCostPerLife");
}

void ShopLifeControl::UpdateCost() {
    const engine::Configure& lives = engine::Configure::Instance();
    recoveryCost_->setText(std::to_string(price()));
    GoldBuyBtn_->setInteractable(lives.timerInfinite() <= 0 && lives.life() < lives.GetMaxLife());
}

void ShopLifeControl::onUpdate() {
    const engine::Configure& lives = engine::Configure::Instance();
    const bool unlimited = lives.timerInfinite() > 0, full = lives.life() >= lives.GetMaxLife();
    const int second = int(unlimited ? lives.timerInfinite() : lives.timer());
    if (second == shownSecond_ && lives.life() == shownLives_) return;
    if (lives.life() != shownLives_) UpdateCost();
    shownSecond_ = second;
    shownLives_ = lives.life();
    lifeNumText_->setText(unlimited ? timeText(second) : concat(shownLives_, "/", lives.GetMaxLife()));
    NextLifeTime_->setText(unlimited ? "IDS_COMMON_SHOPLIFE_WIN_2_2"
                           : full    ? "IDS_COMMON_SHOPLIFE_WIN_2_1"
                                     : Localization::With("IDS_COMMON_SHOPLIFE_WIN_2", timeText(second)));
}

void ShopLifeControl::GoldBuyLifeClick() {
    engine::VavaraZodadaData& player = engine::VavaraZodadaData::Instance();
    engine::EventSystem& bus = engine::EventSystem::Instance();
    const engine::Configure& lives = engine::Configure::Instance();
    const int missing = lives.GetMaxLife() - lives.life(), cost = price();
    if (missing <= 0) return;
    if (player.playerCoin() < cost) {
        bus.PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", "IDS_UI_NOT_ENOUGH_COINS");
        return;
    }
    player.SavePlayerCoin(player.playerCoin() - cost);
    player.ItemsUpdate(propsType::pointLife, OutputType::goldShop, missing);
    RozozaDoriData::Instance().SendUserConsumeDataToWeb(ConsumeType::buyLife, int(propsType::gold), cost,
                                                        false);
    bus.PushEvent("EVENT_AUDIO_PLAY_BY_KEY", "UI_CoinSpend");
    bus.PushEvent("EVENT_UPDATE_LIFEANDCOIN");
    UpdateCost();
    object().get<Popup>()->Close();
    if (startsLevel && !findObject("ObjectivesNew(Clone)"))
        PopupCreate::OpenPopup(Template("UI/LevelMap/LevelStart/ObjectivesNew"), false, "CanvasO");
}

}  // namespace game
