#include "game/ui/ui_settings_popup.h"

#include "engine/core/game_config.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/online/kw_account.h"
#include "game/ui/localization.h"
#include "platform/base/log.h"
#include "platform/drawing/image.h"
#include "platform/services/device.h"

namespace game {

namespace {

const engine::GameConfig& build() { return engine::GameConfig::Instance(); }

}  // namespace

DESCRIBE(UISettingsPopup) {
    c.field("CurVersion", &UISettingsPopup::CurVersion_);
    c.operation("SendEmail", &UISettingsPopup::SendEmail);
    c.operation("OpenPrivacy", &UISettingsPopup::OpenPrivacy);
    c.operation("OpenService", &UISettingsPopup::OpenService);
}

void UISettingsPopup::onCreate() {
    const int levels = ConfigManager::Instance().backgroundConfMan.maxLevel;
    std::string version = concat("Ver:", Device::shared().appVersion(), "(", levels, ")");
    if (build().isQA) version += std::to_string(Kw_Account::Instance().guestID);
    CurVersion_->setText(version);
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
