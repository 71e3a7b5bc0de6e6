#include "game/level_end/show_ads_control.h"

#include "engine/core/configure.h"
#include "engine/core/event_system.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/ads/game_func.h"
#include "game/online/fire_base_ab_version.h"
#include "game/online/fire_base_warp.h"
#include "game/player/my_ad_rotator.h"
#include "game/ui/popup.h"
#include "platform/base/random.h"

namespace game {

DESCRIBE(ShowAdsControl) {
    c.field("itemIconCtrl", &ShowAdsControl::itemIconCtrl_);
    c.operation("WatchAd", &ShowAdsControl::WatchAd).operation("Close", &ShowAdsControl::Close);
}

namespace {

engine::EventSystem& bus() { return engine::EventSystem::Instance(); }

// By the weights of the goods.
size_t drawAward() {
    const auto& awards = engine::Configure::Instance().interstitialAdAward();
    int all = 0;
    for (const auto& award : awards) all += award.weight;
    int drawn = Random::shared().range(0, std::max(all, 1));
    for (size_t i = 0; i < awards.size(); ++i)
        if ((drawn -= awards[i].weight) < 0) return i;
    return awards.empty() ? 0 : awards.size() - 1;
}

}  // namespace

void ShowAdsControl::onStart() {
    const size_t award = drawAward();
    engine::VavaraZodadaData::Instance().interstitialAdAwardIndex = int(award);
    const auto& awards = engine::Configure::Instance().interstitialAdAward();
    if (award < awards.size()) itemIconCtrl_->SetInfo(awards[award].item);
    object().get<Popup>()->replaceClose = [this] { Close(); };
}

void ShowAdsControl::WatchAd() {
    Popup& popup = *object().get<Popup>();
    if (popup.closing()) return;
    GameFunc::ResetADScore();
    if (MyAdRotator::current)
        MyAdRotator::current->ShowInterstitialVideo();
    else
        bus().PushEvent("EVENT_INTERSTITIAL_VIDEO_CLOSE");
    popup.Close();
}

// Who has never paid may see another advertisement then.
void ShowAdsControl::Close() {
    using AB = FireBaseABVersion;
    Popup& popup = *object().get<Popup>();
    if (popup.closing()) return;
    const bool paid = Settings::shared().getInt(FireBaseWarp::PAY_TIMES) > 0;
    if (!paid || AB::GetABValue(AB::SHOW_INTERSTITIAL_AD_PAY_USER) == 1)
        bus().PushSynchronizationEvent("EVENT_SHOW_INTERSTITIALS");
    bus().PushEvent("EVENT_INTERSTITIAL_VIDEO_CLOSE");
    popup.Close();
}

}  // namespace game
