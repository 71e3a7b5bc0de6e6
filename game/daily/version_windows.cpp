#include "game/daily/version_windows.h"

#include "engine/core/engine_config.h"
#include "engine/core/game_config.h"
#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/home/gift_control.h"
#include "game/live/switch_runtime_man.h"
#include "game/online/app_version.h"
#include "game/online/fire_base_remote_config_warp.h"
#include "game/online/fire_base_warp.h"
#include "game/player/my_ad_rotator.h"
#include "game/ui/popup.h"
#include "game/ui/time_text.h"
#include "platform/scene/world.h"
#include "platform/services/device.h"
#include "platform/ui/layout_rect.h"

namespace game {

DESCRIBE(VersionUpdateGift) {
    using C = VersionUpdateGift;
    c.field("timeText", &C::timeText_).field("watch", &C::watch_);
    c.operation("OK", &C::OK).operation("ShowAD", &C::ShowAD);
}

DESCRIBE(VersionUpdateTips) {
    c.field("awardTime", &VersionUpdateTips::awardTime_);
    c.operation("GoToUpdate", &VersionUpdateTips::GoToUpdate);
}

namespace {

engine::Stored<std::string> lastAppVersion{"last_app_version"};

const engine::EngineConfig& settings() { return engine::Engine::Instance().engineConfig; }
int minutesOfLives() { return settings().GetInt("upgradeAwardLifeTime"); }

bool hasGifts() { return SwitchRuntimeMan::Instance().IsOpen(engine::GameEnum::switchType::upgrade); }

bool canWatch() {
    return MyAdRotator::current && MyAdRotator::current->IsVideoLoaded() &&
           engine::VavaraZodadaData::Instance().openedLevel >= settings().GetAdOpenLevel();
}

}  // namespace

const engine::EventTable<VersionUpdateGift> VersionUpdateGift::events = {
    {"EVENT_AWARD_ADVIDEO_CLOSE",
     [](VersionUpdateGift& window, const engine::Payload&) { window.watching_ = false; }},
};

bool VersionUpdateGift::isDue() {
    if (!hasGifts() || lastAppVersion.get().empty()) return false;
    const AppVersion now = AppVersion::current(), last = AppVersion::parse(lastAppVersion.get());
    return now.major > last.major || now.minor > last.minor;
}

void VersionUpdateGift::noteVersion() {
    const std::string now = AppVersion::current().text();
    const bool first = lastAppVersion.get().empty();
    if (lastAppVersion.get() != now && (first || hasGifts()) && !isDue()) lastAppVersion = now;
}

void VersionUpdateGift::GetGift(bool ad) {
    if (!isDue()) return;
    lastAppVersion = AppVersion::current().text();
    GiftControl::Give(
        {.goods = {{int(engine::GameEnum::propsType::timeLife), 0, minutesOfLives() * (ad ? 2 : 1)}},
         .source = engine::GameEnum::OutputType::update});
    FireBaseWarp::FireBaseLogEvent(FireBaseWarp::UPDATE_AWARD, ad, 0);
}

void VersionUpdateGift::AdMobVideoBack() {
    if (auto* window = findComponent<VersionUpdateGift>()) window->object().get<Popup>()->Close();
    GetGift(true);
}

void VersionUpdateGift::onStart() {
    timeText_->setText(minutesText(minutesOfLives()));
    if (MyAdRotator::current && !MyAdRotator::current->IsVideoLoaded()) MyAdRotator::current->RequestVideo();
    offerVideo(canWatch());
    object().get<Popup>()->replaceClose = [this] { OK(); };
}

// The video may load while the window is open.
void VersionUpdateGift::onUpdate() { offerVideo(!watching_ && canWatch()); }

void VersionUpdateGift::offerVideo(bool offered) {
    if (offered == watch_->active()) return;
    watch_->setActive(offered);
    LayoutRect& window = *object().rect();
    const float room = watch_->rect()->height();
    window.setSize({window.width(), window.height() + (offered ? room : -room)});
}

void VersionUpdateGift::OK() {
    object().get<Popup>()->Close();
    GetGift(false);
}

void VersionUpdateGift::ShowAD() {
    if (!canWatch()) return;
    watching_ = true;
    engine::VavaraZodadaData::Instance().VideoRequestType = "UpdateAds";
    MyAdRotator::current->ShowVideoFast();
}

bool VersionUpdateTips::isDue() {
    return Device::shared().versionCode() < FireBaseRemoteConfigWarp::remoteVersionCode() &&
           engine::VavaraZodadaData::Instance().showUpgradeTipsToday == 0;
}

void VersionUpdateTips::onStart() {
    engine::VavaraZodadaData::Instance().showUpgradeTipsToday = 1;
    awardTime_->setText(minutesText(minutesOfLives()));
}

void VersionUpdateTips::GoToUpdate() {
    Device::shared().openAddress(engine::GameConfig::Instance().GooglePlusURL);
    object().get<Popup>()->Close();
}

}  // namespace game
