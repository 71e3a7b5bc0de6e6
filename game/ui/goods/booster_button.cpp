#include "engine/core/asset_pool.h"
#include "engine/core/goods_type.h"
#include "engine/core/play_sound.h"
#include "engine/core/player.h"
#include "game/player/player_goods.h"
#include "game/ui/goods/booster_button.h"
#include "game/ui/time_text.h"
#include "platform/base/log.h"
#include "platform/motion/clip_player.h"

namespace game {

using engine::EventSystem;
using engine::Payload;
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
    c.field("type", &C::type_, boosterNames());
    c.field("icon", &C::icon_).field("lockedLook", &C::lockedLook_).field("lockText", &C::lockText_);
    c.field("selectedLook", &C::selectedLook_).field("addGo", &C::addGo_);
    c.field("getItemByAdGo", &C::getItemByAdGo_);
    c.field("tick", &C::tick_);
    c.field("numBackground", &C::numBackground_).field("numText", &C::numText_);
    c.field("timeMark", &C::timeMark_).field("timeText", &C::timeText_);
    c.operation("ChooseOrBuy", &C::chooseOrBuy).operation("UseOrBuy", &C::useOrBuy);
    c.operation("Explain", &C::explain);
}

const engine::EventTable<BoosterButton> BoosterButton::events = {
    {"PROPS_REFRESH_DATA", [](BoosterButton& i, const Payload&) { i.refresh(); }},
    {"EVENT_PROPS_LASTTIME_UPDATE", [](BoosterButton& i, const Payload&) { i.refresh(); }},
    {"EVENT_AWARD_ADVIDEO_CLOSE", [](BoosterButton& i, const Payload&) { i.video_.reset(); }},
    {"EVENT_PLAYADFORITEM_COMPLETE", [](BoosterButton& i, const Payload&) { i.refresh(); }},
    {"EVENT_PLAYADFORITEMEFF_ARRIVE",
     [](BoosterButton& i, const Payload& p) {
         if (p[0].as<GoodsType>() != i.type_) return;
         if (auto* player = i.object().get<ClipPlayer>()) player->play("PropsIconAD_get");
         i.refresh();
     }},
};

HeldGood& BoosterButton::props() const { return *goods().held(type_); }

void BoosterButton::onCreate() {
    events.registerFor(*this);
    const int unlocked = PlayerGoods::unlockLevel(type_);
    beLocked_ = engine::Player::instance().getOpenedLevel() < unlocked;
    if (icon_) icon_->picture = engine::AssetPool::picture(props().config.normalIcon());
    if (icon_) icon_->grey = beLocked_;
    if (lockText_) lockText_->setText(concat("Lv ", unlocked));
    const bool beforeLevel = type_ <= GoodsType::windMillPre;
    const bool taught = goods().isFreeInLesson(type_);  // the player is to choose it
    beSelected_ = !beLocked_ && beforeLevel && !taught && props().lastTimeSec() > 0;
    refresh();
}

bool BoosterButton::isFree() const { return !beLocked_ && goods().isFree(type_); }

void BoosterButton::refresh() {
    const bool free = isFree(), counts = !beLocked_ && !free;
    const int count = props().count();
    lastSeconds_ = props().lastTimeSec();
    if (counts && count == 0) beSelected_ = false;  // the free time has ended

    show(lockedLook_, beLocked_);
    show(selectedLook_, beSelected_);
    show(tick_, !free);
    show(timeMark_, free);
    if (timeText_) timeText_->setText(lastSeconds_ > 0 ? shortTimeText(lastSeconds_) : "IDS_UI_FREE");
    const bool none = counts && count == 0 && !beSelected_;
    const bool video = none && getItemByAdGo_ && canGetByVideo();
    const bool shop = none && !video;
    show(numBackground_, counts && !beSelected_ && !video && !shop);
    show(addGo_, shop);
    show(getItemByAdGo_, video);
    if (numText_) numText_->setText(std::to_string(count));
}

void BoosterButton::onUpdate() {
    if (lastSeconds_ > 0 && props().lastTimeSec() != lastSeconds_) refresh();
}

void BoosterButton::tell(engine::EventId id) const { EventSystem::instance().send(id, type_); }

void BoosterButton::choose() {
    beSelected_ = true;
    refresh();
}

void BoosterButton::chooseOrBuy() {
    const bool has = !beLocked_ && (isFree() || props().count() > 0);
    if (!beLocked_ && !has) return tell("PROPS_ICON_ONCLICK_TOBUY");
    engine::playSound(beLocked_ ? "buttonLockClick" : "buttonSpecialClick");
    if (beLocked_) return tell("PROPS_ICON_ONCLICK_TIPS");
    beSelected_ = !beSelected_;
    refresh();
}

void BoosterButton::useOrBuy() {
    const bool has = isFree() || props().count() > 0;
    if (beLocked_ || has) engine::playSound("buttonSpecialClick");
    if (beLocked_) return tell("PROPS_ICON_ONCLICK_TIPS");
    if (has) return tell("PROPS_ICON_ONCLICK_USE");
    if (!watchVideo()) tell("PROPS_ICON_ONCLICK_TOBUY");
    refresh();
}

void BoosterButton::explain() {
    engine::playSound("buttonSpecialClick");
    tell("PROPS_ICON_ONCLICK_TIPS");
}

}  // namespace game
