#include "game/daily/double_coin_ad_control.h"

#include "engine/core/output_type.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/online/fire_base_ab_version.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/popup.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(DoubleCoinAdControl) {
    using C = DoubleCoinAdControl;
    c.field("coinText", &C::coinText_).field("watchAdBtn", &C::watchAdBtn_);
    c.operation("OnWatchAD", &C::OnWatchAD);
}

const engine::EventTable<DoubleCoinAdControl> DoubleCoinAdControl::events = {
    {"EVENT_AWARD_ADVIDEO_CLOSE",
     [](DoubleCoinAdControl& window, const engine::Payload&) { window.watchAdBtn_->setActive(true); }},
};

bool DoubleCoinAdControl::isOffered() {
    if (FireBaseABVersion::GetABValue(FireBaseABVersion::DOUBLE_COIN_AD) == 0 ||
        RozozaDoriData::Instance().LevelEndGold < 1 || !MyAdRotator::current || levelHadVideo)
        return false;
    const bool loaded = MyAdRotator::current->IsVideoLoaded();
    if (!loaded) MyAdRotator::current->RequestVideo();
    return loaded;
}

void DoubleCoinAdControl::AdMobVideoBack() {
    int& coins = RozozaDoriData::Instance().LevelEndGold;
    engine::VavaraZodadaData::Instance().ItemsUpdate(
        engine::GameEnum::propsType::gold, engine::GameEnum::OutputType::ad, coins, {.updateUI = false});
    coins *= 2;
    if (auto* window = findComponent<DoubleCoinAdControl>()) window->object().get<Popup>()->Close();
}

void DoubleCoinAdControl::onStart() {
    coinText_->setText(std::to_string(RozozaDoriData::Instance().LevelEndGold));
}

void DoubleCoinAdControl::OnWatchAD() {
    watchAdBtn_->setActive(false);
    engine::VavaraZodadaData::Instance().VideoRequestType = "DoubleCoinLevelEnd";
    MyAdRotator::current->ShowVideoFast();
}

}  // namespace game
