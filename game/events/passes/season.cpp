// The season: a pass that comes again and again, with a number of its own each time. Who buys it gets the
// first node's goods at once, a frame for his head, more lives, and sees no advertisements.
#include "engine/core/configure.h"
#include "engine/core/event_system.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/config/localization.h"
#include "game/events/passes/pass.h"
#include "game/events/passes/pass_event.h"
#include "game/home/gift_control.h"
#include "game/hooks.h"
#include "game/live/switch_runtime_man.h"
#include "game/online/fire_base_warp.h"
#include "game/online/kw_account.h"
#include "game/player/rozoza_dori_data.h"
#include "game/shop/board_offer.h"
#include "game/shop/products.h"
#include "game/shop/shop_offer.h"
#include "game/ui/popup_create.h"

namespace game {

using engine::GameEnum::propsType;
using engine::GameEnum::switchType;

namespace {

const Hooks::Fill paid(Hooks::hasSeasonPass, [] { return Pass::hasSeason(); });

constexpr std::string_view window = "UI/Events/SeasonPopup";

engine::Stored<int> curId{"seasondata_curid", 1, {1, 10'000}};

const PassInfo* nodes() {
    const PassInfo* current = PassConfMan::seasons().GetInfo(curId);
    return current ? current : PassConfMan::seasons().GetInfo(1);  // the table had more once
}

Pass& season() {
    static Pass pass({.event = switchType::season,
                      .key = "seasondata",
                      .product = "season",
                      .info = nodes,
                      .title = [] { return Localization::With("IDS_SEASON_NAME", curId.get()); },
                      .source = engine::GameEnum::OutputType::season,
                      .freeReward = UserDataHandle::goldenSeasonFreeReward,
                      .payReward = UserDataHandle::goldenSeasonPayReward,
                      .lockedTip = "IDS_COMMON_SEASON_WIN_4",
                      .farTip = "IDS_COMMON_SEASON_WIN_5",
                      .overTip = "IDS_COMMON_SEASON_WIN_15",
                      .offer = "UI/Events/seasonVipBuyDlg",
                      .firstVisit = "FirstOpenSeason"});
    return pass;
}

// The frame that tells others of the pass, as long as it lasts.
void wear(propsType frame) {
    Kw_Account::Instance().playerInfo.Set(-1, int(frame), "");
    engine::EventSystem::Instance().PushEvent("EVENT_C2S_UPDATE_PLAYERINFO");
}
void giveFrame() {
    RozozaDoriData::Instance().SetPropsCount(propsType::seasonHeadFrame1, 1);
    wear(propsType::seasonHeadFrame1);
}
void takeFrame() {
    RozozaDoriData::Instance().SetPropsCount(propsType::seasonHeadFrame1, 0);
    if (Kw_Account::Instance().playerInfo.headFrameID == int(propsType::seasonHeadFrame1))
        wear(propsType::headFrame1);
}

// The next one begins whatever becomes of this.
void settle() {
    constexpr int id = 20;
    try {
        season().giveLeft();
        takeFrame();
    } catch (const std::exception& error) {
        FireBaseWarp::ExceptionLogEvent(id, error.what());
    }
}

void begin(int id) {
    season().Reset();
    curId = id;
    engine::EventSystem::Instance().PushEvent("EVENT_SET_MAX_LIFEADD");
}

// What the pass brings is worth another look with each hundredth level.
bool wonHundredth(LiveEvent::Moment moment) {
    const int won = engine::VavaraZodadaData::Instance().completedLevel;
    return moment == LiveEvent::Moment::level && won > 0 && won % 100 == 0 && season().isOffered();
}

// A new one shows itself to those who know the season.
bool opensItself(LiveEvent::Moment moment) {
    if (wonHundredth(moment)) return true;
    const int lastSeen = Settings::shared().getInt(season().kind.firstVisit);
    return moment != LiveEvent::Moment::next && lastSeen != 0 && lastSeen != curId;
}

void next() {
    settle();
    const int following = curId + 1;
    begin(following < PassConfMan::seasons().count() ? following : 1);
}

bool sell(const CashShopInfo& row) {
    if (!season().buy()) return true;
    giveFrame();
    engine::EventSystem::Instance().PushSynchronizationEvent("EVENT_SET_MAX_LIFEADD");
    engine::Configure& lives = engine::Configure::Instance();
    lives.changeLife(std::max(0, lives.GetMaxLife() - lives.life()));
    Pass::Goods first = nodes() ? season().takeOut(nodes()->nodeList.front(), true) : Pass::Goods();
    GiftControl::Give({.goods = BoardOffer::withMoves(row.PayID, std::move(first)),
                       .source = engine::GameEnum::OutputType::season,
                       .title = season().title()});
    return true;
}

const ProductGrant product("season", sell);

// Its window tells all that it brings.
void openOffer(const std::string&) { PopupCreate::OpenOnce(season().kind.offer, "CanvasH"); }

bool canBeBought() { return season().isOffered() && SwitchRuntimeMan::Instance().IsOpen(switchType::season); }

const ShopOffer inShop({.product = "season",
                        .picture = "seasonButton",
                        .name = "IDS_SEASON_PASS",
                        .offered = canBeBought,
                        .pressed = [] { openOffer({}); }});

const BoardOffer onBoard(BoardOffer::seasonPass, []() -> std::optional<BoardOffer::Card> {
    const PassInfo* nodes = season().info();
    const CashShopInfo* row = ConfigManager::Instance().cashShopConfMan.GetByWord(season().kind.product);
    if (!canBeBought() || !nodes || !row) return {};
    return BoardOffer::Card{.picture = "seasonButton",
                            .goods = nodes->nodeList.front().vipAwardInfo,
                            .price = row->GetPriceStr(),
                            .product = row->PayID,
                            .buy = openOffer};
});

LiveEvent::Record record() {
    LiveEvent::Record record = passEvent<season>(window, "seasonButton", "dropItemSeason");
    record.opensItself = opensItself;
    record.newPeriod = next;
    record.wiped = [] {
        takeFrame();
        begin(1);
    };
    return record;
}
const LiveEvent event(switchType::season, record());

}  // namespace

}  // namespace game
