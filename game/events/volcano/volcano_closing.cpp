#include "game/events/volcano/volcano_closing.h"

#include <algorithm>

#include "engine/core/play_sound.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/localization.h"
#include "game/events/volcano/volcano_data.h"
#include "game/home/game_event_process.h"
#include "game/home/open_map.h"
#include "game/ui/popup.h"
#include "platform/motion/clip_player.h"
#include "platform/motion/tween.h"

namespace game {

using engine::GameEnum::propsType;

DESCRIBE(VolcanoClosing) {
    using C = VolcanoClosing;
    c.field("otherHeard", &C::otherHeard_).field("showtext", &C::showtext_);
    c.field("cointext", &C::cointext_).field("localization", &C::localization_);
    c.field("TopsGold", &C::TopsGold_).field("ShowObj", &C::ShowObj_).field("PlayButton", &C::PlayButton_);
    c.operation("OnPlayBtn", &C::OnPlayBtn);
}

// However it is closed, the coins were shown.
void VolcanoClosing::onCreate() {
    object().get<Popup>()->closeCallBack = [](bool) {
        VolcanoData::Instance().NowPassLevel = VolcanoRun::levels;
        if (OpenMap::current) OpenMap::current->UpdateCoinAmountLabel(0, 1 / 6.0f);
    };
}

void VolcanoClosing::onStart() {
    const VolcanoData& trip = VolcanoData::Instance();
    endGoldNum_ = engine::VavaraZodadaData::Instance().playerCoin();
    startGoldNum_ = std::max(endGoldNum_ - trip.prize(), 0);
    cointext_->setText(std::to_string(startGoldNum_));
    showtext_->setText(std::to_string(trip.prize()));
    localization_->setText(Localization::With("IDS_COMMON_SKYTRAVEL_11", trip.EndPeopleCount.get()));
    start(PlayAni());
}

Sequence VolcanoClosing::PlayAni() {
    const std::vector<VolcanoData::Rival> rivals = VolcanoData::Instance().rivals();
    const size_t others = std::min(size_t(VolcanoData::Instance().EndPeopleCount - 1), otherHeard_.size());
    for (size_t i = 0; i < otherHeard_.size(); ++i) {
        otherHeard_[i]->object().setActive(i < others);
        otherHeard_[i]->object().setLocalScale({});  // it keeps its place until it comes
    }
    co_await seconds(0.6);
    for (size_t i = 0; i < others; ++i) {
        const VolcanoData::Rival& rival = rivals[rivals.size() - others + i];  // the last ones in the race
        otherHeard_[i]->Set(propsType(rival.headIcon), propsType(rival.headFrame));
        otherHeard_[i]->object().setLocalScale({1, 1});
        otherHeard_[i]->object().get<ClipPlayer>()->play();
        engine::playSound("VolcanoHeadClosSound", engine::SoundWay::repeat);
        co_await seconds(0.08);
    }
}

void VolcanoClosing::OnPlayBtn() {
    PlayButton_->setActive(false);
    start(collect());
}

Sequence VolcanoClosing::collect() {
    constexpr float updateCoinDelay = 0.5f, time = 1;
    GameEventProcess& flights = GameEventProcess::Instance();
    flights.start(flights.ShowGoldFlyEffectWait(ShowObj_->position(), TopsGold_->position(),
                                                endGoldNum_ - startGoldNum_));
    co_await seconds(updateCoinDelay);
    co_await countTo(cointext_->object(), startGoldNum_, endGoldNum_, time,
                     [this](int coins) { cointext_->setText(std::to_string(coins)); });
    co_await seconds(0.4);
    object().get<Popup>()->Close();
}

}  // namespace game
