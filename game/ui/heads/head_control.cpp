#include "game/ui/heads/head_control.h"

#include "game/config/config_manager.h"
#include "game/online/kw_account.h"
#include "game/ui/heads/head_icon_control.h"

namespace game {

using engine::GameEnum::propsType;

namespace {

void show(const Ref<Image>& image, const std::string& picture) {
    if (image && !picture.empty()) image->picture = Picture(picture);
}

}  // namespace

DESCRIBE(HeadControl) {
    c.field("headIconImage", &HeadControl::headIconImage_);
    c.field("headIconBgImage", &HeadControl::headIconBgImage_);
    c.field("frameImage", &HeadControl::frameImage_);
    c.field("redDotTipGo", &HeadControl::redDotTipGo_);
    c.field("redDotTipNumText", &HeadControl::redDotTipNumText_);
}

void HeadControl::Set(propsType headIcon, propsType headFrame) {
    const PropsConfigMan& looks = ConfigManager::Instance().propsConfigMan;
    const PropsConfig head = looks.GetConfig(headIcon);
    show(headIconImage_, head.GetHeadIcon());
    show(headIconBgImage_, head.GetHeadIconBg());
    show(frameImage_, looks.GetConfig(headFrame).GetNormalIcon());
    const int added = NewHeads::count();
    if (redDotTipGo_) redDotTipGo_->setActive(added > 0);
    if (redDotTipNumText_) redDotTipNumText_->setText(std::to_string(added));
}

DESCRIBE(PersonControl) {}

const engine::EventTable<PersonControl> PersonControl::events = {
    {"EVENT_C2S_UPDATE_PLAYERINFO",
     [](PersonControl& person, const engine::Payload&) { person.UpdateImage(); }},
    {"EVENT_NEW_HEADS_SEEN", [](PersonControl& person, const engine::Payload&) { person.UpdateImage(); }},
};

void PersonControl::UpdateImage() {
    const Kw_PlayerInfo& player = Kw_Account::Instance().playerInfo;
    object().get<HeadControl>()->Set(propsType(int(player.headIconID)), propsType(int(player.headFrameID)));
}

}  // namespace game
