#include "game/ui/goods/booster_button.h"

#include "engine/core/asset_pool.h"
#include "engine/core/goods_type.h"
#include "engine/core/play_sound.h"
#include "game/hooks.h"
#include "game/player/ads.h"
#include "game/player/player.h"
#include "game/player/player_goods.h"
#include "game/player/player_messages.h"
#include "game/ui/time_text.h"
#include "platform/base/log.h"
#include "platform/motion/clip_player.h"

namespace game {

using engine::GameEnum::GoodsType;

namespace {

PlayerGoods& goods() { return PlayerGoods::instance(); }

Choices boosterNames() {
    Choices names;
    for (const auto& [type, level] : PlayerGoods::boosterUnlockLevels)
        names.emplace_back(engine::enumName(type), int64_t(type));
    return names;
}

void show(const Ref<Object>& part, bool shown) {
    if (part) part->setActive(shown);
}

}  // namespace

DESCRIBE(BoosterButton) {
    using C = BoosterButton;
    c.field("type", &C::type_, boosterNames()).field("onlyShows", &C::onlyShows_);
    c.field("icon", &C::icon_).field("lockedLook", &C::lockedLook_).field("lockText", &C::lockText_);
    c.field("selectedLook", &C::selectedLook_).field("addMark", &C::addMark_);
    c.field("videoMark", &C::videoMark_);
    c.field("tick", &C::tick_);
    c.field("numBackground", &C::numBackground_).field("numText", &C::numText_);
    c.field("timeMark", &C::timeMark_).field("timeText", &C::timeText_);
    c.operation("ChooseOrBuy", &C::chooseOrBuy).operation("UseOrBuy", &C::useOrBuy);
    c.operation("Explain", &C::explain);
}

HeldGood& BoosterButton::props() const { return *goods().held(type_); }

void BoosterButton::onCreate() {
    boosterWon.add(*this, &BoosterButton::refresh);
    boosterArrived.add(*this, [this](GoodsType type) {
        if (type != type_) return;
        if (auto* player = object().get<ClipPlayer>()) player->play("PropsIconAD_get");
        refresh();
    });
    videoClosed.add(*this, [this] { video_.reset(); });
    boostersChanged.add(*this, &BoosterButton::refresh);
    const int unlocked = PlayerGoods::unlockLevel(type_);
    locked_ = !onlyShows_ && Player::instance().highestLevel() < unlocked;
    if (icon_) icon_->picture = engine::AssetPool::picture(props().config.normalIcon());
    if (icon_) icon_->grey = locked_;
    if (lockText_) lockText_->setText(concat("Lv ", unlocked));
    const bool beforeLevel = !onlyShows_ && type_ <= GoodsType::windMillPre;
    const bool taught = goods().isFreeInLesson(type_);  // the player is to choose it
    selected_ = chosenWhileFree_ = !locked_ && beforeLevel && !taught && props().freeSeconds() > 0;
    refresh();
}

bool BoosterButton::isFree() const {
    return onlyShows_ ? props().freeSeconds() > 0 : !locked_ && goods().isFree(type_);
}

void BoosterButton::refresh() {
    const bool free = isFree(), counts = !locked_ && !free;
    const int count = props().count();
    lastSeconds_ = props().freeSeconds();
    if (counts && (count == 0 || chosenWhileFree_)) selected_ = false;  // the free time has ended

    show(lockedLook_, locked_);
    show(selectedLook_, selected_);
    show(tick_, !free);
    show(timeMark_, free);
    if (timeText_) timeText_->setText(lastSeconds_ > 0 ? shortTimeText(lastSeconds_) : "IDS_UI_FREE");
    const bool none = counts && count == 0 && !selected_;
    const bool video = none && videoMark_ && canGetByVideo();
    const bool shop = none && !video;
    show(numBackground_, counts && !selected_ && !video && !shop);
    show(addMark_, shop);
    show(videoMark_, video);
    if (numText_) numText_->setText(std::to_string(count));
}

void BoosterButton::onUpdate() {
    if (lastSeconds_ > 0 && props().freeSeconds() != lastSeconds_) refresh();
}

void BoosterButton::choose() {
    selected_ = true;
    chosenWhileFree_ = false;
    refresh();
}

void BoosterButton::chooseOrBuy() {
    const bool has = !locked_ && (isFree() || props().count() > 0);
    if (!locked_ && !has) return Hooks::sellBooster(type_);
    engine::playSound(locked_ ? "buttonLockClick" : "buttonSpecialClick");
    if (locked_) return boosterAskedAbout.sendLater(type_);
    selected_ = !selected_;
    chosenWhileFree_ = false;
    refresh();
}

void BoosterButton::useOrBuy() {
    const bool has = isFree() || props().count() > 0;
    if (locked_ || has) engine::playSound("buttonSpecialClick");
    if (locked_) return boosterAskedAbout.sendLater(type_);
    if (has) return boosterChosen.sendLater(type_);
    if (!watchVideo()) Hooks::sellBooster(type_);
    refresh();
}

void BoosterButton::explain() {
    engine::playSound("buttonSpecialClick");
    boosterAskedAbout.sendLater(type_);
}

}  // namespace game
