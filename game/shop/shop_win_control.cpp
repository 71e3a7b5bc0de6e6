/*
 * Builds the shop window and keeps its cards in step with what can be bought. onCreate has
 * makeCards clone the cards once; from then on refresh only shows and hides them, after each
 * purchase and when ShowAllGift lifts the limit on their number. ShowAni brings the cards in one
 * by one, and CloseWin plays the closing clips before it closes the popup.
 */
#include "game/shop/shop_win_control.h"

#include <algorithm>

#include "engine/core/configure.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/online/fire_base_ab_version.h"
#include "game/online/fire_base_warp.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/rozoza_dori_data.h"
#include "game/shop/products.h"
#include "game/shop/shop_offer.h"
#include "game/shop/store.h"
#include "game/ui/popup.h"
#include "platform/base/text.h"
#include "platform/drawing/clip_area.h"
#include "platform/motion/clip_player.h"
#include "platform/scene/world.h"

namespace game {

using AB = FireBaseABVersion;

DESCRIBE(ShopWinControl) {
    using C = ShopWinControl;
    c.field("ShowAppearWaitTime", &C::ShowAppearWaitTime).field("showNumber", &C::showNumber);
    c.field("packCard", &C::packCard_).field("coinCard", &C::coinCard_);
    c.field("packs", &C::packs_).field("coins", &C::coins_);
    c.field("offerCard", &C::offerCard_).field("offers", &C::offers_);
    c.field("RemoveAdItem", &C::RemoveAdItem_).field("removeAdTip", &C::removeAdTip_);
    c.field("ShopItemMore", &C::ShopItemMore_).field("coinAd", &C::coinAd_);
    c.operation("ShowAllGift", &C::ShowAllGift).operation("CloseWin", &C::CloseWin);
}

namespace {

constexpr std::string_view noAds = "0coins";

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

// Each pack is sold once.
bool isBought(const CashShopInfo& pack) {
    // The bought packs are row IDs in one text, parted by colons. Whole IDs are compared, so in
    // "12:3" pack 12 is found but pack 2 isn't.
    const std::string bought = engine::Configure::Instance().alreadyBuyId;
    const auto ids = split(bought, ':');
    return std::ranges::find(ids, std::to_string(pack.ID)) != ids.end();
}

// Some players see none any more once they have bought anything.
bool anyPurchaseEndsAds() {
    constexpr int from = 14;
    const int rule = AB::GetABValue(AB::ANY_PAY_OFF_AD);
    // Holds only before the first counted purchase, and from the given level on. The tip in the
    // window is shown by it.
    return MyAdRotator::current && (rule == 1 || rule == 2) &&
           Settings::shared().getInt(FireBaseWarp::PAY_TIMES) < 1 && player().openedLevel >= from;
}

}  // namespace

const engine::EventTable<ShopWinControl> ShopWinControl::events = {
    {"EVENT_PRODUCT_BOUGHT", [](ShopWinControl& shop, const engine::Payload&) { shop.refresh(); }},
};

void ShopWinControl::onCreate() {
    events.registerFor(*this);
    pause_.emplace();
    if (MyAdRotator::current && !MyAdRotator::current->IsVideoLoaded()) MyAdRotator::current->RequestVideo();
    Popup& popup = *object().get<Popup>();
    // A request to close the popup comes to CloseWin instead, so that the cards play their closing
    // clip.
    popup.replaceClose = [this] { CloseWin(); };
    // The order matters: refresh walks the lists that makeCards fills, and ShowAni looks for clip
    // players among the cards made here.
    makeCards();
    refresh();
    start(ShowAni());
}

void ShopWinControl::makeCards() {
    // Without a store the card lists stay empty, and refresh then finds no packs or offers and
    // hides their places.
    if (!Store::current) return;
    const CashShopConfMan& table = ConfigManager::Instance().cashShopConfMan;
    const auto make = [](Template card, const std::vector<const CashShopInfo*>& rows, Object& place,
                         std::vector<Ref<ShopItemControl>>& cards) {
        for (const CashShopInfo* row : rows) {
            auto* item = clone(card, &place)->get<ShopItemControl>();
            // The size before the card is added is its place: 0 for the first, 1 for the second.
            // Packs and coins have lists of their own, so each kind counts from 0.
            item->SetInit(*row, cards.size());
            cards.emplace_back(item);
        }
    };
    make(packCard_, table.giftList(), *packs_, ShopItemGiftList_);
    make(coinCard_, table.itemList(), *coins_, ShopItemList_);
    for (const ShopOffer* offer : ShopOffer::all()) {
        offerList_.emplace_back(clone(offerCard_, offers_.get())->get<ShopItemControl>());
        offerList_.back()->SetOffer(*offer);
    }
    if (const CashShopInfo* row = table.GetByWord(noAds)) RemoveAdItem_->SetInit(*row, 0);
}

// What can be bought now.
void ShopWinControl::refresh() {
    constexpr size_t dearest = 2;  // coin packs that come with "more"
    size_t packs = 0;
    bool anyOffer = false;
    for (const Ref<ShopItemControl>& card : offerList_) {
        // Called without a test for null, so each ShopOffer has to set its offered function.
        card->object().setActive(card->offer()->row.offered());
        anyOffer |= card->object().active();
    }
    offers_->setActive(anyOffer);
    for (const Ref<ShopItemControl>& card : ShopItemGiftList_) {
        // While ShopItemMoreShow_ is set, only the first showNumber packs not yet bought are
        // shown, and bought ones don't use up a place. With showNumber 2 and the first of four
        // packs bought, the second and third appear.
        const bool offered =
            !isBought(*card->itemInfo()) && (!ShopItemMoreShow_ || packs < size_t(showNumber));
        card->object().setActive(offered);
        packs += offered;
    }
    for (size_t i = 0; i < ShopItemList_.size(); ++i)
        ShopItemList_[i]->object().setActive(!ShopItemMoreShow_ || i + dearest < ShopItemList_.size());
    const bool store = Store::current;
    packs_->setActive(packs > 0);
    coins_->setActive(store);
    // Shown only if there is a store, there are advertisements to remove, the product is sold and
    // the player hasn't had them removed already.
    RemoveAdItem_->object().setActive(store && MyAdRotator::current && Products::isSold(noAds) &&
                                      !RozozaDoriData::Instance().isRemoveAd());
    removeAdTip_->setActive(store && anyPurchaseEndsAds());
    coinAd_->setActive(MyAdRotator::current);
    ShopItemMore_->setActive(store && ShopItemMoreShow_);
}

void ShopWinControl::ShowAllGift() {
    // Must change before refresh, which then shows the packs and coins held back so far and hides
    // the "more" card.
    ShopItemMoreShow_ = false;
    refresh();
    play("ShopWinShow");
}

// One card after the other.
Sequence ShopWinControl::ShowAni() {
    std::vector<Ref<ClipPlayer>> cards;
    for (ClipPlayer* card : object().getAllInChildren<ClipPlayer>())
        if (card->has("ShopWinAppear")) cards.emplace_back(card);
    // All cards are made invisible before the first wait, so that none is seen ahead of its turn.
    // Each object with this clip therefore needs an OpacityGroup.
    for (const Ref<ClipPlayer>& card : cards) card->object().get<OpacityGroup>()->alpha = 0;
    for (const Ref<ClipPlayer>& card : cards) {
        // The coroutine waits between cards, and one may be gone by its turn, so the reference is
        // tested again here.
        if (!card) continue;
        card->object().get<OpacityGroup>()->alpha = 1;
        card->play("ShopWinAppear");
        co_await seconds(ShowAppearWaitTime);
    }
}

void ShopWinControl::play(std::string_view clip) {
    // Players without the clip are passed over, so one call serves different kinds of cards.
    for (ClipPlayer* card : object().getAllInChildren<ClipPlayer>())
        if (card->has(clip)) card->play(clip);
}

void ShopWinControl::CloseWin() {
    // The first call gets through and sets the flag; later ones return, so that the clips don't
    // start again.
    if (std::exchange(closing_, true)) return;
    play("ShopWinClose");
    object().get<Popup>()->Close();
}

}  // namespace game
