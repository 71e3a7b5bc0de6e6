#include "game/level_end/ad_offer_window.h"

#include "engine/core/player.h"
#include "engine/core/player_lives.h"
#include "game/ads/level_end_ads.h"
#include "game/online/feature_values.h"
#include "game/online/statistics.h"
#include "game/player/ads.h"
#include "game/ui/popup.h"
#include "game/ui/windows.h"
#include "platform/base/random.h"

namespace game {

DESCRIBE(AdOfferWindow) {
    c.field("icon", &AdOfferWindow::icon_);
    c.operation("WatchVideo", &AdOfferWindow::watchVideo).operation("Close", &AdOfferWindow::close);
}

namespace {

// By the weights of the goods.
size_t drawAward() {
    const auto& awards = engine::PlayerLives::instance().interstitialAdAward();
    int all = 0;
    for (const auto& award : awards) all += award.weight;
    int drawn = Random::shared().range(0, std::max(all, 1));
    for (size_t i = 0; i < awards.size(); ++i)
        if ((drawn -= awards[i].weight) < 0) return i;
    return awards.empty() ? 0 : awards.size() - 1;
}

}  // namespace

void AdOfferWindow::open() {
    const Template offer("keys/windows/showInterstitialAdTip");
    if (!Ads::current || !Windows::open(offer, true, "CanvasO")) interstitialVideoClosed.sendLater();
}

void AdOfferWindow::onStart() {
    const size_t award = drawAward();
    engine::Player::instance().interstitialAdAwardIndex = int(award);
    const auto& awards = engine::PlayerLives::instance().interstitialAdAward();
    if (award < awards.size()) icon_->show(awards[award].item);
    object().get<Popup>()->insteadOfClose = [this] { close(); };
}

void AdOfferWindow::watchVideo() {
    Popup& popup = *object().get<Popup>();
    if (popup.closing()) return;
    LevelEndAds::resetAdScore();
    if (Ads::current)
        Ads::current->showInterstitialVideo();
    else
        interstitialVideoClosed.sendLater();
    popup.close();
}

// Who has never paid may see another advertisement then.
void AdOfferWindow::close() {
    using AB = FeatureValues;
    Popup& popup = *object().get<Popup>();
    if (popup.closing()) return;
    const bool paid = Settings::shared().getInt(Statistics::payTimes) > 0;
    if (Ads::current && (!paid || AB::valueOf(AB::adsForPayers) == 1)) Ads::current->showInterstitial(true);
    interstitialVideoClosed.sendLater();
    popup.close();
}

}  // namespace game
