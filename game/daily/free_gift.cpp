#include "game/daily/free_gift.h"

#include "engine/core/engine_config.h"
#include "engine/core/game_item.h"
#include "engine/core/output_type.h"
#include "engine/core/time_left.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/home/gift_control.h"
#include "game/home/open_map.h"
#include "game/live/event_button.h"
#include "game/player/my_ad_rotator.h"
#include "game/ui/popup.h"
#include "game/ui/time_text.h"
#include "platform/base/random.h"
#include "platform/base/text.h"
#include "platform/scene/world.h"

namespace game {

DESCRIBE(FreeGiftControl) {
    using C = FreeGiftControl;
    c.field("LookVideoBtn", &C::LookVideoBtn_).field("WaitVideoBtn", &C::WaitVideoBtn_);
    c.field("NextFreeTurnTimerText", &C::NextFreeTurnTimerText_);
    c.operation("PlayVideoAd", &C::PlayVideoAd);
}

namespace {

constexpr double betweenGifts = 10 * 60;
engine::TimeLeft untilNext{"free_gift_pause", "free_gift_pause_date"};

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

const EventButton button({.window = "UI/Daily/FreeGift",
                          .picture = "gift",
                          .waiting = [] { return FreeGift::isReady() ? 1 : 0; },
                          .secondsLeft = FreeGift::pause,
                          .shown =
                              [] {
                                  return MyAdRotator::current &&
                                         player().openedLevel >=
                                             engine::Engine::Instance().engineConfig.GetAdOpenLevel();
                              },
                          .leavesWhenIdle = true});

}  // namespace

double FreeGift::pause() { return untilNext.seconds(); }
bool FreeGift::isReady() {
    return pause() <= 0 && MyAdRotator::current && MyAdRotator::current->IsVideoLoaded();
}

void FreeGift::give() {
    Reward gift{.source = engine::GameEnum::OutputType::ad, .title = "IDS_UI_FREE_GIFT"};
    for (std::string_view text : split(player().FreeGift, ':'))
        if (const engine::GameItemConf good = engine::GameItem::GetGameItem(text); good.num || good.minute)
            gift.goods.push_back(good);
    untilNext.set(betweenGifts);
    if (OpenMap::current)
        GiftControl::Give(gift);
    else
        GiftControl::Credit(gift);
    if (FreeGiftControl* window = findComponent<FreeGiftControl>()) window->object().get<Popup>()->Close();
}

const engine::EventTable<FreeGiftControl> FreeGiftControl::events = {
    {"EVENT_AWARD_ADVIDEO_CLOSE",
     [](FreeGiftControl& window, const engine::Payload&) { window.watching_ = false; }},
};

void FreeGiftControl::onStart() {
    if (MyAdRotator::current && !MyAdRotator::current->IsVideoLoaded()) MyAdRotator::current->RequestVideo();
}

void FreeGiftControl::onUpdate() {
    LookVideoBtn_->setActive(FreeGift::isReady() && !watching_);
    WaitVideoBtn_->setActive(!FreeGift::isReady());
    NextFreeTurnTimerText_->setText(FreeGift::pause() > 0 ? timeText(FreeGift::pause()) : "...");
}

void FreeGiftControl::PlayVideoAd() {
    const FreeGiftInfo* drawn =
        ConfigManager::Instance().freeGiftConfMan.drawn(Random::shared().range(0, 100));
    if (!FreeGift::isReady() || watching_ || !drawn) return;
    watching_ = true;
    player().FreeGift = drawn->text;
    player().VideoRequestType = "Freeift";
    MyAdRotator::current->ShowVideoFast();
}

}  // namespace game
