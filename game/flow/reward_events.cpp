// What advertisements, shops and windows ask of the game: rewards of videos, flying coins, vibration,
// statistics.
#include "engine/core/configure.h"
#include "engine/core/engine_asset_manager.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/output_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "engine/level/play_new_scene_objs.h"
#include "game/daily/double_coin_ad_control.h"
#include "game/daily/fortune_wheel_manager.h"
#include "game/daily/free_gift.h"
#include "game/daily/version_windows.h"
#include "game/events/cat_fishing/cat_fishing_data.h"
#include "game/events/passes/pass.h"
#include "game/events/task_manager.h"
#include "game/events/treasure_chains/treasure_chain.h"
#include "game/events/volcano/volcano_data.h"
#include "game/home/game_event_process.h"
#include "game/home/game_global_data.h"
#include "game/home/gift_control.h"
#include "game/home/open_map.h"
#include "game/merge/merge_game.h"
#include "game/online/fire_base_warp.h"
#include "game/online/kw_client.h"
#include "game/online/session_manager.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/rozoza_dori_data.h"
#include "game/player/user_data_handle.h"
#include "game/shop/shop_prop_control.h"
#include "game/ui/error_show_control.h"
#include "game/ui/rising_notes.h"
#include "game/ui/vibration.h"
#include "platform/base/random.h"
#include "platform/base/text.h"
#include "platform/motion/clip_player.h"

namespace game {

using namespace engine;
using GameEnum::OutputType;
using GameEnum::propsType;

namespace {

VavaraZodadaData& player() { return VavaraZodadaData::Instance(); }
EventSystem& bus() { return EventSystem::Instance(); }

void grant(int good, int count, int minutes = 0) {
    player().ItemsUpdate(good, OutputType::ad, count, {.minutes = minutes});
}

void giveCoins(int coins, bool doubleForVideo) {
    GiftControl::Give({.goods = {{int(propsType::gold), coins}},
                       .source = OutputType::freeCoin,
                       .canvas = "CanvasH2",
                       .doubleForVideo = doubleForVideo});
}

// Of the coin shop. Another video doubles them.
void grantFreeCoins() {
    constexpr int coins = 100;
    GameGlobalData::Instance().adCoinCount = coins;
    RozozaDoriData::Instance().SaveWatchAdGetGoldTime();
    UserDataHandle::count(UserDataHandle::shopAd);
    giveCoins(coins, true);
}

// As many minutes of them for each unit of the award.
template <int minutes>
void grantUnlimitedLives() {
    grant(int(propsType::timeLife), 0, minutes * player().AwardItemNum);
}

// On the map it flies to the top bar.
void grantOneLife() {
    const OpenMap* map = OpenMap::current.get();
    player().ItemsUpdate(propsType::pointLife, OutputType::ad, 1,
                         {.waitForEffect = map != nullptr, .updateUI = false});
    if (map) bus().PushEvent("EVENT_SHOW_LIFE_FLY_EFFECT", Vec3(), map->TopsLife->position(), 1, 1);
}

void grantAward() { grant(player().AwardItemId, player().AwardItemNum); }

// The window of the tasks may be closed by now.
template <int place>
void refreshTask() {
    TaskManager::Instance().UpdateOneTask(place - 1);
    FireBaseWarp::FireBaseLogEvent(FireBaseWarp::ACTIVITY_DAILYTASK_AD, 1, 1);
    bus().PushEvent("EVENT_DAILYTASK_REFRESHTASK", place);
}

void grantBetweenLevels() {
    const auto& awards = Configure::Instance().interstitialAdAward();
    const size_t index = size_t(player().interstitialAdAwardIndex);
    const auto goOn = [] { bus().PushEvent("EVENT_INTERSTITIAL_VIDEO_CLOSE"); };
    if (index >= awards.size()) return goOn();
    GiftControl::Give({.goods = {awards[index].item}, .source = OutputType::ad, .closed = goOn});
}

constexpr std::string_view boosterVideo = "AdForItem_";

// "AdForItem_3": a booster for the level being played.
void grantBooster(std::string_view key) {
    if (const auto good = parseInt(key.substr(boosterVideo.size()))) {
        if (Stored<int>* today = RozozaDoriData::AdForItemCount(propsType(*good))) *today += 1;
        grant(int(*good), 1);
        bus().PushSynchronizationEvent("EVENT_PLAYADFORITEM_COMPLETE", propsType(*good));
    }
}

// What a video was watched for, as VavaraZodadaData::VideoRequestType said. Windows that give more than goods
// hear "EVENT_AWARD_ADVIDEO_COMPLETE" themselves.
struct VideoReward {
    std::string_view key;
    void (*grant)();
};
constexpr VideoReward videoRewards[] = {
    {"AddCoin5", [] { grant(int(propsType::gold), 5); }},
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
    {"AddGoldLife1", [] { grant(int(propsType::pointGoldLife), 1); }},
    {"LifeInfinite1", grantUnlimitedLives<60>},
    {"LifeInfinite2", grantUnlimitedLives<120>},
    {"LifeInfinite3", grantUnlimitedLives<1>},
    {"Freeift", FreeGift::give},
    {"LuckySpin", FortuneWheelManager::AdMobVideoBack},
    {"DoubleCoinLevelEnd", DoubleCoinAdControl::AdMobVideoBack},
    {"FreeCoin", grantFreeCoins},
    {"FreeCoinDouble", [] { giveCoins(2 * GameGlobalData::Instance().adCoinCount, false); }},
    {"UpdateAds", VersionUpdateGift::AdMobVideoBack},
    {"RefreshTask1", refreshTask<1>},
    {"RefreshTask2", refreshTask<2>},
    {"RefreshTask3", refreshTask<3>},
    {"ShowIVedio", grantBetweenLevels},
    {"SuperTreasure", [] { TreasureChain::super().watched(); }},
    {"CatFishing", [] { CatFishingData::Instance().watched(); }},
    {"EndlessTreasure", [] { TreasureChain::endless().watched(); }},
    {"VolcanoPanel", [] { VolcanoData::Instance().Revival(); }},
    {"MergeBubble", [] { MergeGame::Instance().UnlockBubble(); }},
};

void rewardVideo(GameEventProcess&, const Payload& p) {
    const std::string& key = p[0].asText();
    for (const VideoReward& reward : videoRewards)
        if (reward.key == key) reward.grant();
    if (key.starts_with(boosterVideo)) grantBooster(key);
    player().AddTasksNumList(VavaraZodadaData::videoWatched, 1);
    using enum SessionManager::Counter;
    SessionManager::Instance().count(key.starts_with("AddMoves") ? videosForMoves : videos);
}

void setMostLives(GameEventProcess&, const Payload&) {
    constexpr int ofSeasonPass = 3;
    Configure::Instance().maxLifeAdd = Pass::hasSeason() ? ofSeasonPass : 0;
}

void logText(GameEventProcess&, const Payload& p) {
    const std::string& event = p[0].asText();
    if (event == FireBaseWarp::LEVEL_ACTION_OPERATION)
        FireBaseWarp::FireBaseLevelLogEvent(event, p[1].asInt(), p[2].asText());
    else
        FireBaseWarp::FireBaseLogEvent_string(event, p[1].asInt(), p[2].asText());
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

Object* GameEventProcess::OpenLevelEndDlg() {
    const PlayNewSceneObjs* scene = PlayNewSceneObjs::instance();
    Object* window = scene ? scene->levelEndDlg.get() : nullptr;
    if (window) window->setActive(true);
    return window;
}

Sequence GameEventProcess::ShowGoldFlyEffectWait(Vec3 from, Vec3 to, int amount) {
    const CoinStream stream = streamOf(amount);
    Random& random = Random::shared();
    for (int i = 0; i < stream.coins; ++i) {
        const float down = random.range(0.0f, stream.spread), aside = stream.spread - down;
        const float side = random.range(0, 2) == 1 ? aside : -aside;
        start(flyCoin(from, to, from + Vec3{side, -down, 0}));
        co_await nextFrame();
    }
    co_await seconds(0.85 - 0.016 * stream.coins);
    bus().PushEvent("EVENT_GET_COIN");
    bus().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 1);
}

Sequence GameEventProcess::flyCoin(Vec3 from, Vec3 to, Vec3 bend) {
    const Ref<Object> coin = EngineAssetManager::Instance().GetGameObject("flyCoinEffect", true);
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
    bus().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 1);
    if (!coin) co_return;
    coin->setPosition(to);
    coin->get<ClipPlayer>()->play("Hit");  // it goes out there
}

Sequence GameEventProcess::vibrate(int times) {
    for (int i = 0; i < times; ++i) {
        PhoneVibrate::LightVibrate(2);
        co_await seconds(0.1);
    }
}

const EventTable<GameEventProcess> GameEventProcess::rewardEvents = {
    {"EVENT_AWARD_ADVIDEO_COMPLETE", rewardVideo},
    {"EVENT_TRIGGER_PHONE_VIBRATE",
     [](GameEventProcess& e, const Payload& p) {
         if (p[0].asInt() < 3)
             PhoneVibrate::LightVibrate(p[0].asInt());
         else
             e.start(e.vibrate(p[0].asInt()));
     }},
    {"EVENT_SET_MAX_LIFEADD", setMostLives},
    {"EVENT_FIRBASELOGEVENT_STRING", logText},
    {"EVENT_MSG_BOX_SHOW",
     [](GameEventProcess&, const Payload& message) { ErrorShowControl::Open(message); }},
    {"PROPS_ICON_ONCLICK_TOBUY",
     [](GameEventProcess&, const Payload& p) { ShopPropControl::Open(p[0].as<propsType>()); }},
    {"EVENT_C2S_UPDATE_PLAYERINFO",
     [](GameEventProcess&, const Payload&) { Kw_Client::Instance().SendPlyaerInfoToServer(); }},
    {"EVENT_HIDE_AD_BANNER",
     [](GameEventProcess&, const Payload&) {
         if (MyAdRotator::current && !player().GetIsShowBannerInLevel()) MyAdRotator::current->HideBanner();
     }},
    {"EVENT_SHOW_INTERSTITIALS",
     [](GameEventProcess&, const Payload&) {
         if (MyAdRotator::current) MyAdRotator::current->ShowInterstitials(true);
     }},
    {"EVENT_INTERSTITIAL_CLOSE",
     [](GameEventProcess&, const Payload&) {
         FireBaseWarp::LevelOperation(KwGameData::CurrentLevel, "intrscloseevent");
     }},
};

}  // namespace game
