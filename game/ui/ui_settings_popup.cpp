#include "game/ui/ui_settings_popup.h"

#include "engine/core/game_config.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/flow/rozoza_dori_data.h"
#include "game/online/kw_account.h"
#include "game/ui/localization.h"
#include "platform/base/log.h"
#include "platform/drawing/image.h"
#include "platform/services/device.h"
#include "platform/ui/layout_rect.h"

namespace game {

namespace {

const engine::GameConfig& build() { return engine::GameConfig::Instance(); }

}  // namespace

DESCRIBE(UISettingsPopup) {
    c.field("CurVersion", &UISettingsPopup::CurVersion_);
    c.field("icons", &UISettingsPopup::icons_);
    c.field("boosters", &UISettingsPopup::boosters_);
    c.field("ItemInfoObj", &UISettingsPopup::ItemInfoObj_);
    c.operation("SendEmail", &UISettingsPopup::SendEmail);
    c.operation("OpenPrivacy", &UISettingsPopup::OpenPrivacy);
    c.operation("OpenService", &UISettingsPopup::OpenService);
}

const engine::EventTable<UISettingsPopup> UISettingsPopup::events = {
    {"PROPS_ICON_ONCLICK_TIPS",
     [](UISettingsPopup& window, const engine::Payload& p) {
         window.ShowTips(p[0].as<engine::GameEnum::propsType>());
     }},
};

void UISettingsPopup::onCreate() {
    events.registerFor(*this);
    const int levels = ConfigManager::Instance().backgroundConfMan.maxLevel;
    std::string version = concat("Ver:", Device::shared().appVersion(), "(", levels, ")");
    if (build().isQA) version += std::to_string(Kw_Account::Instance().guestID);
    CurVersion_->setText(version);
}

void UISettingsPopup::onStart() {
    bool any = false;
    for (const Ref<PropsIcon>& icon : icons_) {
        const Props* held = RozozaDoriData::Instance().GetProp(icon->type());
        const bool has = held->count() > 0 || held->lastTimeSec() > 0;
        icon->object().setActive(has);
        any = any || has;
    }
    if (any) return;
    boosters_->setActive(false);
    LayoutRect& sheet = *object().rect();
    sheet.setSize(sheet.size() - Vec2{0, boosters_->rect()->height()});
}

void UISettingsPopup::ShowTips(engine::GameEnum::propsType booster) {
    for (const Ref<PropsIcon>& icon : icons_)
        if (icon->type() == booster)
            ItemInfoObj_->PlayShow(concat("IDS_COMMON_SHOPPROP_WIN_2_", int(booster)), icon->object());
}

void UISettingsPopup::SendEmail() {
    const std::string body = concat("GuestID: ", int(Kw_Account::Instance().guestID),
                                    "\r\nLevel: ", int(engine::VavaraZodadaData::Instance().openedLevel),
                                    "\r\nVersion: ", Device::shared().appVersion(), "\r\n",
                                    std::string(60, '-'), "\r\nPlease describe your problem here: \r\n");
    Device::shared().openAddress(mailAddress(build().Email, "Subject", body));
}

void UISettingsPopup::OpenPrivacy() { Device::shared().openAddress(build().PrivacyURL); }
void UISettingsPopup::OpenService() { Device::shared().openAddress(build().ServiceURL); }

DESCRIBE(LanguageControl) {
    c.field("ChooseBtn", &LanguageControl::ChooseBtn_);
    c.operation("Choose", &LanguageControl::Choose);
}

void LanguageControl::Choose(const std::string& language) {
    Localization::SwitchLanguage(language);
    show();
}

void LanguageControl::show() {
    const std::string current = Localization::language();
    for (const Ref<Object>& button : ChooseBtn_)
        button->get<Image>()->picture = Picture(button->tag() == current ? "button_go" : "button_neutral");
}

}  // namespace game
