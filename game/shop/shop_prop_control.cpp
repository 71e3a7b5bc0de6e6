/*
 * Sells one booster in three amounts for coins. Open makes the window and hands the booster to
 * UpdateItemIcon, which reads the three offers and shows them; the buttons then lead to BuyCheck,
 * which takes the payment, adds the boosters, announces the purchase and closes. The shelves tie
 * each booster to its table rows, and a content check holds these rows against the table.
 */
#include "game/shop/shop_prop_control.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/event_system.h"
#include "engine/core/game_enum_func.h"
#include "engine/core/props_type.h"
#include "engine/core/table_file.h"
#include "engine/level/game_manager.h"
#include "game/config/config_manager.h"
#include "game/player/rozoza_dori_data.h"
#include "game/shop/coin_shop.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/base/log.h"
#include "platform/scene/content_check.h"
#include "platform/scene/world.h"
#include "platform/storage/files.h"

namespace game {

using engine::GameEnum::propsType;

DESCRIBE(ShopPropControl) {
    using C = ShopPropControl;
    c.field("ItemName", &C::ItemName_).field("ItemInfoText", &C::ItemInfoText_);
    c.field("ItemIcons", &C::ItemIcons_);
    c.field("BuyNumText", &C::BuyNumText_).field("NeedMoneyText", &C::NeedMoneyText_);
    c.operation("BuyOne", &C::BuyOne).operation("BuyThree", &C::BuyThree).operation("BuyNine", &C::BuyNine);
}

namespace {

// Rows of the table of what is sold for coins.
struct Shelf {
    propsType booster;
    // In the order of the buttons: BuyOne, BuyThree, BuyNine. For linePre these are rows 1, 8 and
    // 15.
    int rows[ShopPropControl::offerCount];
};
constexpr Shelf shelves[] = {
    {propsType::linePre, {1, 8, 15}},     {propsType::doubleMissilePre, {3, 10, 17}},
    {propsType::windMillPre, {2, 9, 16}}, {propsType::hitOne, {4, 11, 18}},
    {propsType::hitCross, {5, 12, 19}},   {propsType::glove, {6, 13, 20}},
    {propsType::reset, {7, 14, 21}},
};

ShopPropControl::Offer offerIn(const GoldShopConf* row, propsType booster) {
    // Only the first award counts. A missing row, one without awards or one for another booster
    // gives an offer of number 0 and price 0.
    if (!row || row->awardInfo.empty() || row->awardInfo[0].props() != booster) return {};
    return {row->awardInfo[0].num, int(row->Price)};
}

// A row that brings none would still take the player's coins.
const ContentCheck offers([](std::span<const WrittenField>) {
    if (!Files::shared().hasApplicationFile("GameData/GoldShop.data")) return;  // content without a game
    GoldShopConfMan table;
    table.Load(engine::TableFile::read("GameData/GoldShop.data"));
    for (const Shelf& shelf : shelves)
        for (const int row : shelf.rows) {
            // As offerIn answers a wrong row with zeros, the one test below finds missing rows and
            // wrong boosters as well as amounts or prices that aren't positive.
            const auto offer = offerIn(table.GetInfo(row), shelf.booster);
            if (offer.number <= 0 || offer.price <= 0)
                contentFault("tables/game/GoldShop.tsv", 0,
                             concat("row ", row, " must sell ", engine::enumName(shelf.booster)));
        }
});

// The bar's boosters are for a level in which the player may act, the others for the next one.
bool canBuyNow(propsType booster) {
    using enum engine::GameEnum::GameModes;
    // Rests on the order of propsType: each value up to windMillPre counts as a booster for before
    // the level. A new value must be put on the right side of it.
    const bool beforeLevel = booster <= propsType::windMillPre;
    // Without a running level there is no GameManager, and any booster may be bought. Within one,
    // the bar's boosters need the mode Play.
    return beforeLevel || !engine::GameManager::current || engine::KwMapData::Instance().gameMode() == Play;
}

}  // namespace

std::array<ShopPropControl::Offer, ShopPropControl::offerCount> ShopPropControl::offersOf(propsType booster) {
    // Stays all zeros for a booster that has no shelf.
    std::array<Offer, offerCount> offers;
    for (const Shelf& shelf : shelves)
        for (size_t i = 0; shelf.booster == booster && i < offerCount; ++i)
            offers[i] = offerIn(ConfigManager::Instance().goldShopConfMan.GetInfo(shelf.rows[i]), booster);
    return offers;
}

void ShopPropControl::Open(propsType booster) {
    // One window at a time is kept by looking for the opened window under its object name, so
    // renaming the template means changing this text too.
    if (!canBuyNow(booster) || findObject("ShopProp(Clone)")) return;
    if (Object* window = PopupCreate::OpenPopup(Template("UI/Shop/ShopProp")))
        window->get<ShopPropControl>()->UpdateItemIcon(booster);
}

void ShopPropControl::UpdateItemIcon(propsType booster) {
    // The hold is a member, so it lasts no longer than this component, and the level isn't held
    // after the window is gone.
    pause_.emplace();
    itemId_ = booster;
    offers_ = offersOf(booster);
    const std::string icon = ConfigManager::Instance().propsConfigMan.GetConfig(booster).GetNormalIcon();
    for (const Ref<Image>& image : ItemIcons_) image->picture = engine::EngineAssetManager::GetSprite(icon);
    ItemName_->setText(concat("IDS_COMMON_SHOPPROP_WIN_1_", int(booster)));
    ItemInfoText_->setText(concat("IDS_COMMON_SHOPPROP_WIN_2_", int(booster)));
    // Both lists of texts need at least offerCount entries, in the same order as the offers.
    for (size_t i = 0; i < offerCount; ++i) {
        BuyNumText_[i]->setText(concat("x", offers_[i].number));
        NeedMoneyText_[i]->setText(std::to_string(offers_[i].price));
    }
}

void ShopPropControl::BuyCheck(const Offer& offer) {
    Popup& popup = *object().get<Popup>();
    // A tap while the window is closing must not pay again, so that is tested before the payment.
    // If the payment fails, the window stays open.
    if (popup.closing() || !CoinShop::pay(offer.price, engine::GameEnumFunc::GetConsume(itemId_))) return;
    RozozaDoriData::Instance().ChangePropsCount(itemId_, offer.number, 0);
    // Sent after the count has changed, so that listeners which ask for it get the new one.
    engine::EventSystem::Instance().PushEvent("EVENT_ON_BUY_PROP", itemId_, offer.number);
    popup.quiet = true;  // the coins are heard
    popup.Close();
}

}  // namespace game
