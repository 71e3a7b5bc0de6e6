#include "game/shop/purchaser.h"

#include "engine/core/event_system.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "game/config/config_manager.h"
#include "game/home/first_scene.h"
#include "game/online/fire_base_warp.h"
#include "game/online/session_manager.h"
#include "game/online/web_records.h"
#include "game/player/user_data_handle.h"
#include "game/shop/products.h"
#include "game/ui/wait_win.h"
#include "platform/app/frame_loop.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/services/device.h"
#include "platform/storage/settings.h"

namespace game {

using enum UserEventHandle::IAPEventStep;

namespace {

const platform::FrameStep each(platform::Phase::input, [] { Purchaser::Instance().work(); });

std::string prefix() { return platform::Device::shared().applicationId() + '.'; }

// The product's word; empty for what isn't ours.
std::string_view wordOf(std::string_view product) {
    const std::string own = prefix();
    return product.starts_with(own) ? product.substr(own.size()) : std::string_view();
}

std::string markOf(const StoreOrder& order) {
    return platform::concat("iap_", order.id.empty() ? order.token : order.id);
}

void report(UserEventHandle::IAPEventStep step) { UserEventHandle::SendPaySDKEvent(step); }

void say(std::string_view text) {
    engine::EventSystem::Instance().PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", text);
}

// A level that is just beginning still gets what an earlier run owes it.
bool canGive() {
    using enum engine::GameEnum::GameModes;
    const auto mode = engine::KwMapData::Instance().gameMode();
    return !engine::GameManager::current || (mode != Init && mode != Spawn);
}

void countPayment(const StoreOrder& order) {
    platform::Settings& settings = platform::Settings::shared();
    const CashShopInfo* row = ConfigManager::Instance().cashShopConfMan.GetByPayId(order.product);
    const float price = row ? row->Price : 0;
    const int level = engine::VavaraZodadaData::Instance().openedLevel;
    settings.setFloat(FireBaseWarp::PAY_AMOUNT, settings.getFloat(FireBaseWarp::PAY_AMOUNT) + price);
    settings.setInt(FireBaseWarp::PAY_TIMES, settings.getInt(FireBaseWarp::PAY_TIMES) + 1);
    FireBaseWarp::FireBaseLogEvent_string(FireBaseWarp::PAY_TIMES, settings.getInt(FireBaseWarp::PAY_TIMES),
                                          std::to_string(engine::KwGameData::CurrentLevel));
    UserDataHandle::countPurchase(order.product);
    SessionManager::Instance().count(SessionManager::purchases);
    FireBaseWarp::PayLogEvent(order.id, order.product, platform::numberText(price), level);
    if (!row) return;
    const std::string levelText = FireBaseWarp::padded(std::to_string(level));
    FireBaseWarp::RevenueShopLogEvent(price, levelText);
    FireBaseWarp::RevenueAdStatisticsLogEvent("s6_total_ads_revenue_001", price, "USD", levelText);
}

}  // namespace

void Purchaser::work() {
    if (!Store::current) store_ = nullptr;
    if (!Store::current || !FirstScene::isUp()) return;
    if (store_ != Store::current) InitPurchaser();
    if (canGive())
        for (const StoreOrder& order : std::exchange(paid_, {})) give(order);
    consumeStored();
}

void Purchaser::InitPurchaser() {
    store_ = Store::current;
    knowsProducts_ = false;
    report(InitBegin);
    std::vector<std::string> ids;
    for (const std::string& word : Products::words()) ids.push_back(prefix() + word);
    store_->products(std::move(ids), [this](bool known) {
        knowsProducts_ = known;
        report(known ? InitSuc : InitFail);
    });
    takeOpenOrders();
    report(InitEnd);
}

void Purchaser::takeOpenOrders() {
    Store::current->openOrders([this](const std::vector<StoreOrder>& orders) {
        for (const StoreOrder& order : orders) take(order);
    });
}

void Purchaser::BuyProduct(std::string_view word) {
    if (engine::KwGameData::isShowWaiting) return;
    if (!IsInitialized()) return say("IDS_MSGBOX_ERR3");
    report(BuyStart);
    WaitWin::OpenWaitWin(patience, [] {
        WaitWin::CloseWaitWin();
        say("IDS_UI_PURCHASE_COMES");
    });
    Store::current->buy(prefix() + std::string(word), [this](Store::Answer answer, const StoreOrder& order) {
        report(SDKPurchaseCallback);
        WaitWin::CloseWaitWin();
        if (answer == Store::Answer::failed) return say("IDS_MSGBOX_ERR3");
        if (answer == Store::Answer::alreadyOwned) return takeOpenOrders();
        if (!order.paid) say("IDS_UI_PURCHASE_COMES");
        take(order);
    });
}

void Purchaser::take(const StoreOrder& order) {
    if (order.paid && !wordOf(order.product).empty()) paid_.push_back(order);
}

// Everything here is stored together, at the end of the frame. What can't be given now stays open.
void Purchaser::give(const StoreOrder& order) {
    const std::string_view word = wordOf(order.product);
    platform::Settings& settings = platform::Settings::shared();
    if (const std::string mark = markOf(order); settings.getInt(mark) == 0) {
        if (!Products::give(word)) return platform::logWarning("Nothing can be given for ", order.product);
        settings.setInt(mark, 1);
        countPayment(order);
        report(SendItemSuccess);
        engine::EventSystem::Instance().PushEvent("EVENT_PRODUCT_BOUGHT", std::string(word));
    }
    done_.push_back({order.token, platform::gameClock().frame()});
}

// A store that hears of it before the goods are stored would let a killed game lose them.
void Purchaser::consumeStored() {
    constexpr int64_t until = 2;  // frames: the one in which they were given has been written by then
    const int64_t frame = platform::gameClock().frame();
    if (done_.empty() || frame < done_.front().frame + until) return;
    if (!platform::Settings::shared().writeIfChanged()) return;
    std::erase_if(done_, [&](const Done& done) {
        const bool stored = frame >= done.frame + until;
        if (stored) Store::current->consume(done.token);
        return stored;
    });
    report(Consume);
}

}  // namespace game
