// Who sees advertisements, and when.
#include "game/player/ad_rules.h"

#include "engine/core/engine_config.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/hooks.h"
#include "game/online/fire_base_ab_version.h"
#include "game/online/fire_base_warp.h"
#include "game/player/game_day.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/rozoza_dori_data.h"
#include "platform/base/clock.h"
#include "platform/base/text.h"
#include "platform/scene/world.h"

namespace game {

using platform::Clock;
using platform::DateTime;

namespace {

constexpr double betweenCoinVideos = 8 * 3600;

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
engine::EngineConfig& settings() { return engine::Engine::Instance().engineConfig; }

}  // namespace

bool levelsHaveBanners() {
    constexpr int lastWithout = 5;
    const bool early = FireBaseABVersion::GetABValue(FireBaseABVersion::AB_SHOW_BANNER_LEVEL) == 2;
    return early ? player().openedLevel > lastWithout : player().GetIsShowBannerInLevel();
}

bool RozozaDoriData::isRemoveAd() const {
    if (player().removeAd == 1 || Hooks::hasSeasonPass()) return true;
    const int rule = FireBaseABVersion::GetABValue(FireBaseABVersion::ANY_PAY_OFF_AD);
    return (rule == 1 || rule == 2) && platform::Settings::shared().getInt(FireBaseWarp::PAY_TIMES) > 0;
}

bool RozozaDoriData::AdMobIsHide() const {
    const bool early = FireBaseABVersion::GetABValue(FireBaseABVersion::AB_SHOW_BANNER_LEVEL) != 0;
    const int from = early ? 6 : settings().GetAdOpenLevel();
    return player().CurrentSence == "Splash" || isRemoveAd() || player().openedLevel < from ||
           hideBannerAdFlag > 0;
}

bool RozozaDoriData::IsAdReady() const {
    return MyAdRotator::current && MyAdRotator::current->IsVideoLoaded();
}

bool RozozaDoriData::IsVideoCanUseInLevel() {
    if (!IsAdReady() || player().openedLevel < settings().GetAdOpenLevel() || player().HardLevelId > 0)
        return false;
    const std::string today = todayKey();
    if (UseLevelVideoDay.get() != today) {
        UseLevelVideoTimes = 0;
        UseLevelVideoDay = today;
        return true;
    }
    return float(UseLevelVideoTimes) < settings().Get("level_ads_times");
}

engine::Stored<int>* RozozaDoriData::AdForItemCount(propsType type) {
    switch (type) {
        case propsType::hitOne:
            return &player().AdForItemHitOneCount;
        case propsType::hitCross:
            return &player().AdForItemHitCrossCount;
        case propsType::glove:
            return &player().AdForItemGloveCount;
        case propsType::reset:
            return &player().AdForItemResetCount;
        default:
            return nullptr;
    }
}

double RozozaDoriData::timeToCoinVideo() const {
    const auto next = platform::parseInt(watchAdGetGoldTime.get());
    // No longer than it can be, should the clock have been set back.
    return std::clamp(DateTime{next.value_or(0)}.secondsSince(Clock::shared().local()), 0.0,
                      betweenCoinVideos);
}

bool RozozaDoriData::CanWatchAdForGold() const {
    return timeToCoinVideo() <= 0 && player().openedLevel >= settings().GetInt("WatchAdGetCoinLevel");
}

void RozozaDoriData::SaveWatchAdGetGoldTime() {
    watchAdGetGoldTime = std::to_string(Clock::shared().local().addSeconds(betweenCoinVideos).ticks);
}

}  // namespace game
