#include "game/ui/goods/props_icon.h"

#include "engine/core/engine_asset_manager.h"
#include "engine/core/play_sound.h"
#include "engine/core/props_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/time_text.h"
#include "platform/base/log.h"
#include "platform/motion/clip_player.h"

namespace game {

using engine::EventSystem;
using engine::Payload;
using engine::GameEnum::propsType;

namespace {

RozozaDoriData& goods() { return RozozaDoriData::Instance(); }

Choices boosterNames() {
    Choices names;
    for (const auto& [type, level] : RozozaDoriData::BoosterUnlockLevels)
        names.emplace_back(engine::enumName(type), int64_t(type));
    return names;
}

void show(const Ref<Object>& part, bool shown) {
    if (part) part->setActive(shown);
}

}  // namespace

DESCRIBE(PropsIcon) {
    using C = PropsIcon;
    c.field("type", &C::type_, boosterNames());
    c.field("icon", &C::icon_).field("Locked", &C::Locked_).field("lockText", &C::lockText_);
    c.field("Selected", &C::Selected_).field("addGo", &C::addGo_);
    c.field("getItemByAdGo", &C::getItemByAdGo_);
    c.field("image_Selected", &C::image_Selected_);
    c.field("numBg", &C::numBg_).field("numText", &C::numText_);
    c.field("image_Time", &C::image_Time_).field("timeText", &C::timeText_);
    c.operation("OnButtonClick", &C::OnButtonClick).operation("OnButtonClick2", &C::OnButtonClick2);
    c.operation("OnButtonClick3", &C::OnButtonClick3);
}

const engine::EventTable<PropsIcon> PropsIcon::events = {
    {"PROPS_REFRESH_DATA", [](PropsIcon& i, const Payload&) { i.Refresh_States(); }},
    {"EVENT_PROPS_LASTTIME_UPDATE", [](PropsIcon& i, const Payload&) { i.Refresh_States(); }},
    {"EVENT_AWARD_ADVIDEO_CLOSE", [](PropsIcon& i, const Payload&) { i.video_.reset(); }},
    {"EVENT_PLAYADFORITEM_COMPLETE", [](PropsIcon& i, const Payload&) { i.Refresh_States(); }},
    {"EVENT_PLAYADFORITEMEFF_ARRIVE",
     [](PropsIcon& i, const Payload& p) {
         if (p[0].as<propsType>() != i.type_) return;
         if (auto* player = i.object().get<ClipPlayer>()) player->play("PropsIconAD_get");
         i.Refresh_States();
     }},
};

Props& PropsIcon::props() const { return *goods().GetProp(type_); }

void PropsIcon::onCreate() {
    events.registerFor(*this);
    const int unlocked = RozozaDoriData::unlockLevel(type_);
    beLocked_ = engine::VavaraZodadaData::Instance().GetOpendedLevel() < unlocked;
    if (icon_) icon_->picture = engine::EngineAssetManager::GetSprite(props().config.GetNormalIcon());
    if (icon_) icon_->grey = beLocked_;
    if (lockText_) lockText_->setText(concat("Lv ", unlocked));
    const bool beforeLevel = type_ <= propsType::windMillPre;
    const bool taught = goods().CheckPropsFree_ForHintLevel(type_);  // the player is to choose it
    beSelected_ = !beLocked_ && beforeLevel && !taught && props().lastTimeSec() > 0;
    Refresh_States();
}

bool PropsIcon::IsFree() const { return !beLocked_ && goods().CheckPropsFree(type_); }

void PropsIcon::Refresh_States() {
    const bool free = IsFree(), counts = !beLocked_ && !free;
    const int count = props().count();
    lastSeconds_ = props().lastTimeSec();
    if (counts && count == 0) beSelected_ = false;  // the free time has ended

    show(Locked_, beLocked_);
    show(Selected_, beSelected_);
    show(image_Selected_, !free);
    show(image_Time_, free);
    if (timeText_)
        timeText_->setText(lastSeconds_ > 0 ? ConvertSecondsToFormat(lastSeconds_) : "IDS_UI_FREE");
    const bool none = counts && count == 0 && !beSelected_;
    const bool video = none && getItemByAdGo_ && CanGetItemByAd();
    const bool shop = none && !video;
    show(numBg_, counts && !beSelected_ && !video && !shop);
    show(addGo_, shop);
    show(getItemByAdGo_, video);
    if (numText_) numText_->setText(std::to_string(count));
}

void PropsIcon::onUpdate() {
    if (lastSeconds_ > 0 && props().lastTimeSec() != lastSeconds_) Refresh_States();
}

void PropsIcon::tell(engine::EventId id) const { EventSystem::Instance().PushEvent(id, type_); }

void PropsIcon::choose() {
    beSelected_ = true;
    Refresh_States();
}

void PropsIcon::OnButtonClick() {
    const bool has = !beLocked_ && (IsFree() || props().count() > 0);
    if (!beLocked_ && !has) return tell("PROPS_ICON_ONCLICK_TOBUY");
    engine::playSound(beLocked_ ? "buttonLockClick" : "buttonSpecialClick");
    if (beLocked_) return tell("PROPS_ICON_ONCLICK_TIPS");
    beSelected_ = !beSelected_;
    Refresh_States();
}

void PropsIcon::OnButtonClick2() {
    const bool has = IsFree() || props().count() > 0;
    if (beLocked_ || has) engine::playSound("buttonSpecialClick");
    if (beLocked_) return tell("PROPS_ICON_ONCLICK_TIPS");
    if (has) return tell("PROPS_ICON_ONCLICK_USE");
    if (!PlayVideoAd()) tell("PROPS_ICON_ONCLICK_TOBUY");
    Refresh_States();
}

void PropsIcon::OnButtonClick3() {
    engine::playSound("buttonSpecialClick");
    tell("PROPS_ICON_ONCLICK_TIPS");
}

}  // namespace game
