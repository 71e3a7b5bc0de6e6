// What advertisements, shops and windows ask of the game: rewards of videos, flying coins.
#include "engine/core/asset_pool.h"
#include "engine/core/goods_source.h"
#include "engine/core/goods_type.h"
#include "engine/core/level_start.h"
#include "engine/core/play_sound.h"
#include "engine/core/player.h"
#include "engine/core/player_lives.h"
#include "engine/core/vibration.h"
#include "engine/level/level_controller.h"
#include "engine/level/play_scene.h"
#include "game/daily/daily_tasks.h"
#include "game/daily/double_coins_window.h"
#include "game/daily/free_gift.h"
#include "game/daily/lucky_spin_window.h"
#include "game/daily/version_windows.h"
#include "game/events/cat_fishing/cat_fishing_data.h"
#include "game/events/passes/pass.h"
#include "game/events/todays_tasks.h"
#include "game/events/treasure_chains/treasure_chain.h"
#include "game/events/volcano/volcano_data.h"
#include "game/home/game_events.h"
#include "game/home/gift_window.h"
#include "game/home/open_map.h"
#include "game/home/run_notes.h"
#include "game/merge/merge_game.h"
#include "game/online/play_counts.h"
#include "game/online/player_account.h"
#include "game/online/server_client.h"
#include "game/online/statistics.h"
#include "game/player/ads.h"
#include "game/player/player_goods.h"
#include "game/player/usage_reports.h"
#include "game/shop/booster_shop_window.h"
#include "game/ui/goods/booster_button.h"
#include "game/ui/message_window.h"
#include "game/ui/rising_notes.h"
#include "platform/base/random.h"
#include "platform/base/text.h"
#include "platform/motion/clip_player.h"
#include "platform/scene/world.h"

namespace game {

using namespace engine;
using GameEnum::GoodsSource;
using GameEnum::GoodsType;

DESCRIBE(GameEvents) {}

namespace {

Player& player() { return Player::instance(); }

void grant(int good, int count, int minutes = 0) {
    player().changeGoods(good, GoodsSource::ad, count, {.minutes = minutes});
}

void giveCoins(int coins, bool doubleForVideo) {
    GiftWindow::give({.goods = {{int(GoodsType::gold), coins}},
                      .source = GoodsSource::freeCoin,
                      .canvas = "CanvasH2",
                      .doubleForVideo = doubleForVideo});
}

// Of the coin shop. Another video doubles them.
void grantFreeCoins() {
    constexpr int coins = 100;
    RunNotes::instance().adCoinCount = coins;
    PlayerGoods::instance().noteCoinVideo();
    UsageReports::count(UsageReports::shopAd);
    giveCoins(coins, true);
}

// As many minutes of them for each unit of the award.
template <int minutes>
void grantUnlimitedLives() {
    grant(int(GoodsType::timeLife), 0, minutes * player().videoGoodCount);
}

// On the map it flies to the top bar.
void grantOneLife() {
    OpenMap* map = OpenMap::current.get();
    player().changeGoods(GoodsType::pointLife, GoodsSource::ad, 1,
                         {.waitForEffect = map != nullptr, .updateUI = false});
    if (map) map->flyLife({});
}

void grantAward() { grant(player().videoGood, player().videoGoodCount); }

// The window of the tasks may be closed by now.
template <int place>
void refreshTask() {
    TodaysTasks::instance().replaceTask(place - 1);
    Statistics::reportEvent(Statistics::activityDailyTaskAd, 1, 1);
    if (auto* window = findComponent<DailyTasksWindow>()) window->showNewTask(place - 1);
}

void grantBetweenLevels() {
    const auto& awards = PlayerLives::instance().interstitialAdAward();
    const size_t index = size_t(player().interstitialAdAwardIndex);
    const auto goOn = [] { interstitialVideoClosed.sendLater(); };
    if (index >= awards.size()) return goOn();
    GiftWindow::give({.goods = {awards[index].item}, .source = GoodsSource::ad, .closed = goOn});
}

constexpr std::string_view boosterVideo = "AdForItem_";

// "AdForItem_3": a booster for the level being played.
void grantBooster(std::string_view key) {
    if (const auto good = parseInt(key.substr(boosterVideo.size()))) {
        if (Stored<int>* today = PlayerGoods::videosWatchedToday(GoodsType(*good))) *today += 1;
        grant(int(*good), 1);
        boosterWon.send(GoodsType(*good));
    }
}

// What a video was watched for, as Player::videoPurpose said. Windows that give more than goods
// hear videoWatched themselves.
struct VideoReward {
    std::string_view key;
    void (*grant)();
};
constexpr VideoReward videoRewards[] = {
    {"AddCoin5", [] { grant(int(GoodsType::gold), 5); }},
    {"Item1", grantAward},
    {"Item2", grantAward},
    {"Item3", grantAward},
    {"Item4", grantAward},
    {"Item7", grantAward},
    {"Item8", grantAward},
    {"Item9", grantAward},
    {"Gold", grantAward},
    {"Life", grantAward},
    {"AddLife1", grantOneLife},
    {"AddGoldLife1", [] { grant(int(GoodsType::pointGoldLife), 1); }},
    {"LifeInfinite1", grantUnlimitedLives<60>},
    {"LifeInfinite2", grantUnlimitedLives<120>},
    {"LifeInfinite3", grantUnlimitedLives<1>},
    {"Freeift", FreeGift::give},
    {"LuckySpin", LuckySpinWindow::onVideoWatched},
    {"DoubleCoinLevelEnd", DoubleCoinsWindow::onVideoWatched},
    {"FreeCoin", grantFreeCoins},
    {"FreeCoinDouble", [] { giveCoins(2 * RunNotes::instance().adCoinCount, false); }},
    {"UpdateAds", VersionGiftWindow::onVideoWatched},
    {"RefreshTask1", refreshTask<1>},
    {"RefreshTask2", refreshTask<2>},
    {"RefreshTask3", refreshTask<3>},
    {"ShowIVedio", grantBetweenLevels},
    {"SuperTreasure", [] { TreasureChain::super().watched(); }},
    {"CatFishing", [] { CatFishingData::instance().watched(); }},
    {"EndlessTreasure", [] { TreasureChain::endless().watched(); }},
    {"VolcanoPanel", [] { VolcanoData::instance().revive(); }},
    {"MergeBubble", [] { MergeGame::instance().unlockBubble(); }},
};

void rewardVideo(const std::string& key) {
    for (const VideoReward& reward : videoRewards)
        if (reward.key == key) reward.grant();
    if (key.starts_with(boosterVideo)) grantBooster(key);
    player().countTask(Player::videoWatched, 1);
    using enum PlayCounts::Counter;
    PlayCounts::instance().count(key.starts_with("AddMoves") ? videosForMoves : videos);
}

// How many coins stand for an amount, and how far they swing out.
struct CoinStream {
    int coins;
    float spread;
};
CoinStream streamOf(int amount) {
    if (amount <= 10) return {amount, 5};
    if (amount <= 100) return {15, 5};
    if (amount <= 1000) return {25, 5};
    return {30, 10};
}

}  // namespace

void GameEvents::init() {
    videoWatched.add(*this, rewardVideo);
    interstitialClosed.add(
        *this, [] { Statistics::reportLevelStep(LevelStart::present().number, "intrscloseevent"); });
}

Object* GameEvents::openLevelEndWindow() {
    const PlayScene* scene = PlayScene::instance();
    Object* window = scene ? scene->levelEndWindow.get() : nullptr;
    if (window) window->setActive(true);
    return window;
}

Sequence GameEvents::flyCoins(Vec3 from, Vec3 to, int amount) {
    const CoinStream stream = streamOf(amount);
    Random& random = Random::shared();
    for (int i = 0; i < stream.coins; ++i) {
        const float down = random.range(0.0f, stream.spread), aside = stream.spread - down;
        const float side = random.range(0, 2) == 1 ? aside : -aside;
        start(flyCoin(from, to, from + Vec3{side, -down, 0}));
        co_await nextFrame();
    }
    co_await seconds(0.85 - 0.016 * stream.coins);
    coinsArrived.sendLater();
    vibrateSoftly();
}

Sequence GameEvents::flyCoin(Vec3 from, Vec3 to, Vec3 bend) {
    const Ref<Object> coin = AssetPool::instance().take("flyCoinEffect", true);
    if (!coin) co_return;
    coin->setActive(true);
    coin->setRotation(0);
    from.z = to.z = bend.z = 0;
    constexpr float time = 0.85f;
    for (float passed = 0; passed < time && coin; passed += frameTime) {
        coin->setPosition(bezier(from, bend, to, passed / time));
        co_await nextFrame();
    }
    coinNotes().play();
    vibrateSoftly();
    if (!coin) co_return;
    coin->setPosition(to);
    coin->get<ClipPlayer>()->play("Hit");  // it goes out there
}

}  // namespace game
