#include "game/daily/fortune_wheel_manager.h"

#include <cmath>
#include <numbers>

#include "engine/core/play_sound.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/config/localization.h"
#include "game/home/gift_control.h"
#include "game/player/game_day.h"
#include "game/player/my_ad_rotator.h"
#include "game/ui/goods/item_icon_control.h"
#include "game/ui/popup.h"
#include "game/ui/time_text.h"
#include "platform/base/clock.h"

namespace game {

using LuckySpin::Next;

DESCRIBE(FortuneWheelManager) {
    using C = FortuneWheelManager;
    c.field("Circle", &C::Circle_).field("sectors", &C::sectors_).field("close", &C::close_);
    c.field("free", &C::free_).field("video", &C::video_).field("wait", &C::wait_);
    c.field("StartInfoText", &C::StartInfoText_).field("waitText", &C::waitText_);
    c.field("dayAward", &C::dayAward_).field("marks", &C::marks_);
    c.operation("StopButtonClick", &C::StopButtonClick);
}

namespace {

constexpr std::string_view videoForTurn = "LuckySpin";
constexpr float sector = 360.0f / LuckySpinConfMan::sectorCount;

engine::EventSystem& bus() { return engine::EventSystem::Instance(); }

Object& addIcon(Object& parent, const engine::GameItemConf& good, float scale) {
    Object& icon = *clone(Template("game/ui/frame/ItemIconInGift"), &parent);
    icon.get<ItemIconControl>()->SetInfo(good);
    icon.setLocalScale({scale, scale});
    return icon;
}

void showGoods(const LuckySpin::Turn& won) {
    GiftControl::Give({.goods = won.goods, .donotUpdateItem = true});
}

}  // namespace

const engine::EventTable<FortuneWheelManager> FortuneWheelManager::events = {
    {"EVENT_AWARD_ADVIDEO_CLOSE",
     [](FortuneWheelManager& wheel, const engine::Payload&) {
         wheel.watching_ = false;
         wheel.refresh();
     }},
};

void FortuneWheelManager::onCreate() { events.registerFor(*this); }

void FortuneWheelManager::onStart() {
    if (MyAdRotator::current && !MyAdRotator::current->IsVideoLoaded()) MyAdRotator::current->RequestVideo();
    showAwards();
    refresh();
}

void FortuneWheelManager::showAwards() {
    constexpr float fromMiddle = 252;
    const LuckySpinConfMan& table = ConfigManager::Instance().luckySpinConfMan;
    for (int pos = 1; pos <= LuckySpinConfMan::sectorCount; ++pos) {
        const LuckySpinConf* row = table.sector(pos);
        if (!row || row->awardInfo.empty()) continue;
        Object& icon = addIcon(*sectors_, row->awardInfo[0], 0.86f);
        const float turned = -sector * float(pos - 1), angle = turned * std::numbers::pi_v<float> / 180;
        icon.setLocalPosition({-std::sin(angle) * fromMiddle, std::cos(angle) * fromMiddle, 0});
        icon.setRotation(turned);
    }
    if (const LuckySpinConf* row = table.dayAward())
        for (const engine::GameItemConf& good : row->awardInfo) addIcon(*dayAward_, good, 0.62f);
}

void FortuneWheelManager::onUpdate() {
    constexpr double often = 0.25;
    if (gameClock().now() - refreshed_ >= often) refresh();
}

void FortuneWheelManager::openFor(int level, Object& mark) {
    awardLevelId_ = level;
    awardLevelEffect_ = &mark;
    refresh();
}

void FortuneWheelManager::refresh() {
    refreshed_ = gameClock().now();
    const Next next = awardLevelId_ > 0 ? Next::free : LuckySpin::next();
    const bool ready = !turning_ && !watching_;
    free_->setActive(ready && next == Next::free);
    video_->setActive(ready && next == Next::video);
    wait_->setActive(ready && !free_->active() && !video_->active());
    waitText_->setText(next == Next::pause      ? timeText(LuckySpin::pause())
                       : next == Next::tomorrow ? timeText(secondsOfToday())
                                                : "...");
    StartInfoText_->object().setActive(ready);
    StartInfoText_->setText(awardLevelId_ > 0
                                ? Localization::With("IDS_COMMON_LUCKYSPINPOPUP_WIN_9", awardLevelId_)
                            : next == Next::free     ? "IDS_COMMON_LUCKYSPINPOPUP_WIN_3"
                            : next == Next::tomorrow ? "IDS_COMMON_LUCKYSPINPOPUP_WIN_8"
                            : next == Next::pause    ? "IDS_COMMON_LUCKYSPINPOPUP_WIN_7"
                                                     : "IDS_COMMON_LUCKYSPINPOPUP_WIN_5");
    const int turns = LuckySpin::turns();
    const int made =
        turns == LuckySpin::turnsADay() ? LuckySpin::turnsForDayAward : turns % LuckySpin::turnsForDayAward;
    for (size_t i = 0; i < marks_.size(); ++i) marks_[i]->setActive(int(i) < made);
}

void FortuneWheelManager::StopButtonClick() {
    if (turning_ || watching_) return;
    if (awardLevelId_ > 0) {
        if (awardLevelEffect_) destroy(awardLevelEffect_.get());
        start(turnTo(LuckySpin::takeLevelAward(std::exchange(awardLevelId_, 0))));
        return;
    }
    const Next next = LuckySpin::next();
    if (next == Next::free) {
        start(turnTo(LuckySpin::take()));
    } else if (next == Next::video) {
        watching_ = true;
        refresh();
        engine::VavaraZodadaData::Instance().VideoRequestType = videoForTurn;
        MyAdRotator::current->ShowVideoFast();
    }
}

void FortuneWheelManager::AdMobVideoBack() {
    const LuckySpin::Turn won = LuckySpin::take();
    FortuneWheelManager* window = findComponent<FortuneWheelManager>();
    if (window && !window->object().get<Popup>()->closing())
        window->start(window->turnTo(won));
    else
        showGoods(won);
    if (MyAdRotator::current) MyAdRotator::current->RequestVideo();
}

// The window can't be closed before it has shown what it turned to.
Sequence FortuneWheelManager::turnTo(LuckySpin::Turn won) {
    constexpr float time = 4, fullTurns = 3;
    Popup& popup = *object().get<Popup>();
    turning_ = true;
    popup.canBeCloseByEsc = false;
    close_->setActive(false);
    refresh();
    if (won.sector > 0) {
        engine::playSound("UILuckyWheel");
        const float from = std::fmod(Circle_->rotation(), 360.0f);
        const float to = sector * float(won.sector - 1) - 360 * (fullTurns + 1);
        for (float passed = 0; passed < time; passed += frameTime) {
            const float t = passed / time;
            Circle_->setRotation(from + (to - from) * t * t * t * (t * (6 * t - 15) + 10));
            co_await nextFrame();
        }
        Circle_->setRotation(to);
        bus().PushEvent("EVENT_TRIGGER_PHONE_VIBRATE", 2);
        co_await seconds(0.4);
    }
    turning_ = false;
    popup.canBeCloseByEsc = true;
    close_->setActive(true);
    refresh();
    showGoods(won);
}

}  // namespace game
