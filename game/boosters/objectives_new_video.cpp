// "Play" with a random booster, for a video.
#include "engine/board/level.h"
#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/boosters/objectives_new_control.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/rozoza_dori_data.h"
#include "game/player/user_data_handle.h"
#include "game/ui/popup.h"
#include "platform/base/random.h"

namespace game {

using engine::GameEnum::propsType;

namespace {

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
const engine::EngineConfig& config() { return engine::Engine::Instance().engineConfig; }

// By the weights of the settings. The first good has one chance more than its weight, the last one less.
propsType GetAdAwardItem() {
    const std::pair<propsType, std::string_view> weights[] = {
        {propsType::linePre, "adAwardItemLine"},
        {propsType::windMillPre, "adAwardItemWindMill"},
        {propsType::threeMove, "adAwardItemThreeMove"},
        {propsType::doubleMissilePre, "adAwardItemdoublieMissile"},
    };
    const auto weight = [](std::string_view key) { return std::max(config().GetInt(key), 0); };
    int all = 0;
    for (const auto& [good, key] : weights) all += weight(key);
    const int drawn = Random::shared().range(0, std::max(all, 1));
    int upTo = 0;
    for (const auto& [good, key] : weights)
        if (drawn <= (upTo += weight(key))) return good;
    return propsType::linePre;
}

UserDataHandle::Counter reportOf(engine::GameEnum::levelCategory category) {
    switch (category) {
        case engine::GameEnum::levelCategory::tower:
            return UserDataHandle::towerBoosterAd;
        case engine::GameEnum::levelCategory::loop:
            return UserDataHandle::topLevelBoosterAd;
        default:
            return UserDataHandle::mainLevelBoosterAd;
    }
}

}  // namespace

void ObjectivesNewControl::ShowAdPlayBtn(bool shown) {
    const bool offered = shown && config().GetInt("level_ads_level") <= player().GetOpendedLevel() &&
                         !engine::Level::GetShowHintinLevel();
    StarBtnObj_->setActive(!offered);
    PlayGameADBtn_->setActive(offered);
}

void ObjectivesNewControl::PlayGameClickByAd() {
    MyAdRotator* ads = MyAdRotator::current;
    if (!ads) return;
    if (!hasLife()) return PlayGameClick();  // offers lives
    if (ads->IsVideoLoaded()) {
        player().VideoRequestType = videoRequest;
        ads->ShowVideoFast();
    } else {
        ads->RequestVideo();
    }
    ShowAdPlayBtn(ads->IsVideoLoaded());
}

void ObjectivesNewControl::AdMobVideoBack() { start(PlayGame(GetAdAwardItem())); }

Sequence ObjectivesNewControl::PlayGame(propsType booster) {
    // The picture of it covers the window until the level begins.
    object().get<Popup>()->canBeCloseByEsc = false;
    player().beginAdItem = booster;
    UserDataHandle::count(reportOf(levelCategory_));
    RozozaDoriData::Instance().UpdateVideoUseTimeInLevel();
    ShowAdPlayBtn(false);

    if (const Props* good = RozozaDoriData::Instance().GetProp(booster))
        awardItemEffectIcon_->picture = Picture(good->config.GetNormalIcon());
    awardItemEffect_->setActive(true);
    co_await seconds(2);
    PlayGameClick();
    if (hasLife()) co_return;
    // Unlimited lives have ended during the video: the player sees to that first.
    awardItemEffect_->setActive(false);
    object().get<Popup>()->canBeCloseByEsc = true;
}

}  // namespace game
