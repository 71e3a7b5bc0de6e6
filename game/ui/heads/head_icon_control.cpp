#include "game/ui/heads/head_icon_control.h"

#include "engine/core/event_system.h"
#include "engine/core/props_type.h"
#include "game/config/config_manager.h"
#include "platform/base/log.h"
#include "platform/storage/settings.h"

namespace game {

using engine::GameEnum::propsType;

namespace NewHeads {

namespace {

constexpr propsType added[] = {propsType::headIcon2, propsType::headIcon3};

std::string keyOf(propsType head) { return concat("IconHasBeenCheck", int(head)); }

}  // namespace

bool isNew(propsType head) {
    return std::ranges::find(added, head) != std::end(added) && Settings::shared().getInt(keyOf(head)) == 0;
}

void markSeen(propsType chosen) {
    if (std::ranges::find(added, chosen) == std::end(added)) return;
    for (const propsType head : added) Settings::shared().setInt(keyOf(head), 1);
    engine::EventSystem::Instance().PushEvent("EVENT_NEW_HEADS_SEEN");
}

int count() { return int(std::ranges::count_if(added, isNew)); }

}  // namespace NewHeads

DESCRIBE(HeadIconControl) {
    using C = HeadIconControl;
    c.field("icon", &C::icon_).field("maskGo", &C::maskGo_);
    c.field("lockGo", &C::lockGo_).field("redDotTipGo", &C::redDotTipGo_);
    c.operation("IconOnClick", &C::IconOnClick);
}

void HeadIconControl::SetInfo(const engine::GameItemConf& itemInfo) {
    itemConf_ = itemInfo;
    const PropsConfig look = ConfigManager::Instance().propsConfigMan.GetConfig(itemInfo.props());
    if (!look.GetNormalIcon().empty()) icon_->picture = Picture(look.GetNormalIcon());
    UpdateIconState(false, true);
}

void HeadIconControl::UpdateIconState(bool selected, bool locked) {
    selected_ = selected;
    lock_ = locked;
    maskGo_->setActive(selected);
    lockGo_->setActive(locked);
    redDotTipGo_->setActive(NewHeads::isNew(itemConf_.props()));
}

void HeadIconControl::IconOnClick() {
    if (!selected_) engine::EventSystem::Instance().PushEvent("EVENT_HEAD_ICON_CLICK", itemConf_.id, lock_);
}

}  // namespace game
