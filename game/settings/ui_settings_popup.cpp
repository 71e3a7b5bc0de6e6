#include "game/settings/ui_settings_popup.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/game_config.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/level/game_manager.h"
#include "game/account/third_part_login.h"
#include "game/ads/ad_consent.h"
#include "game/config/config_manager.h"
#include "game/config/localization.h"
#include "game/events/crown_levels/loop_level_data.h"
#include "game/home/first_scene.h"
#include "game/home/open_map.h"
#include "game/online/fire_base_ab_version.h"
#include "game/online/kw_account.h"
#include "game/online/kw_client.h"
#include "game/online/kw_server_game_data.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/rozoza_dori_data.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/transition.h"
#include "platform/base/log.h"
#include "platform/drawing/image.h"
#include "platform/services/device.h"
#include "platform/ui/developer_panels.h"
#include "platform/ui/layout_rect.h"

namespace game {

namespace {

const engine::GameConfig& build() { return engine::GameConfig::Instance(); }
// What only testers need shows together with the developer panels.
bool isForTesters() {
#ifdef JEWELS_QA
    return build().isQA && platform::DeveloperPanel::shown();
#else
    return false;
#endif
}
engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }

constexpr std::string_view ratingWindow = "UI/LevelMap/Rating/RatingStars";

// The windows behind the buttons, and for whom they are.
struct Dialog {
    std::string_view key;
    bool (*offered)();
};
constexpr Dialog dialogs[] = {
    {"PrivocyPolicyDlg", [] { return true; }},
    {"playerSettingDlg", [] { return true; }},
    {"thirdPartyLoginDlg", [] { return OpenMap::current && ThirdPartLogin::isOffered(); }},
    {"giftCodeDlg",
     [] {
         return Kw_Client::hasServer() && FireBaseABVersion::GetABValue(FireBaseABVersion::GIFT_CODE) == 1;
     }},
    {"resetGDPRDlg",
     [] {
         return CMPHandle::Instance().isInitialized || (Admob::current && Admob::current->IsGDPRObtained());
     }},
};

bool isOffered(std::string_view key) {
    const auto* dialog = std::ranges::find(dialogs, key, &Dialog::key);
    return dialog != std::end(dialogs) && dialog->offered();
}

// For players of crown levels, where they are in them.
std::string crownLine() {
    if (!LoopLevelData::isReached()) return {};
    const LoopLevelData& crowns = LoopLevelData::Instance();
    return concat("curLevelID:", int(crowns.curLevelID), ", crownCount:", int(crowns.crownCount), "\r\n");
}

}  // namespace

DESCRIBE(UISettingsPopup) {
    using C = UISettingsPopup;
    c.field("content", &C::content_).field("CurVersion", &C::CurVersion_).field("levelId", &C::levelId_);
    c.field("icons", &C::icons_).field("boosters", &C::boosters_).field("ItemInfoObj", &C::ItemInfoObj_);
    c.field("dialogButtons", &C::dialogButtons_).field("accountText", &C::accountText_);
    c.field("rating", &C::rating_).field("levelButtons", &C::levelButtons_);
    c.field("firebaseCrashlytics", &C::firebaseCrashlytics_);
    c.operation("PingfenButtonClick", &C::PingfenButtonClick).operation("SendEmail", &C::SendEmail);
    c.operation("OpenDlg", &C::OpenDlg);
    c.operation("GoToMap", &C::GoToMap).operation("Replay", &C::Replay);
    c.operation("PlayAgain", &C::PlayAgain);
    c.operation("FireBaseCrashlyticsBtnOnClick", &C::FireBaseCrashlyticsBtnOnClick);
}

const engine::EventTable<UISettingsPopup> UISettingsPopup::events = {
    {"PROPS_ICON_ONCLICK_TIPS",
     [](UISettingsPopup& window, const engine::Payload& p) {
         window.ShowTips(p[0].as<engine::GameEnum::propsType>());
     }},
    {"EVENT_THIRDPART_LOGIN_COMPLETE", [](UISettingsPopup& w, const engine::Payload&) { w.showButtons(); }},
    {"EVENT_THIRDPART_LOGOUT_COMPLETE", [](UISettingsPopup& w, const engine::Payload&) { w.showButtons(); }},
    // The map shows the account's progress as soon as no window is open.
    {"EVENT_REFRESH_LEVEL_MAP",
     [](UISettingsPopup& w, const engine::Payload&) { w.object().get<Popup>()->Close(); }},
};

void UISettingsPopup::onCreate() {
    events.registerFor(*this);
    const int levels = ConfigManager::Instance().backgroundConfMan.maxLevel;
    std::string version = concat("Ver:", Device::shared().appVersion(), "(", levels, ")");
    if (isForTesters()) version += std::to_string(Kw_Account::Instance().guestID);
    CurVersion_->setText(version);

    const engine::GameManager* level = engine::GameManager::current.get();
    levelButtons_->setActive(level);
    levelId_->object().setActive(level);
    if (level) levelId_->setText(concat("Level:", engine::KwGameData::CurrentLevel));
    rating_->setActive(OpenMap::current && engine::Configure::Instance().HateGame != 1 &&
                       FireBaseABVersion::GetABValue(FireBaseABVersion::SHOW_PINGJIA) == 1);
    firebaseCrashlytics_->setActive(isForTesters());
    opened_.resize(dialogButtons_.size());
    showButtons();
}

void UISettingsPopup::showButtons() {
    for (const Ref<Object>& button : dialogButtons_) button->setActive(isOffered(button->tag()));
    accountText_->setText(ThirdPartLogin::Instance().IsFacebookLogin() ? "IDS_UI_LOG_OUT"
                                                                       : "IDS_UI_SAVE_PROGRESS");
}

void UISettingsPopup::onStart() {
    bool any = false;
    for (const Ref<PropsIcon>& icon : icons_) {
        const Props* held = RozozaDoriData::Instance().GetProp(icon->type());
        const bool has = held->count() > 0 || held->lastTimeSec() > 0;
        icon->object().setActive(has);
        any = any || has;
    }
    boosters_->setActive(any);
}

void UISettingsPopup::onLateUpdate() {
    constexpr float edges = 170;  // title and lower edge
    LayoutRect& sheet = *object().rect();
    sheet.setSize({sheet.width(), content_->rect()->height() + edges});
}

void UISettingsPopup::ShowTips(engine::GameEnum::propsType booster) {
    for (const Ref<PropsIcon>& icon : icons_)
        if (icon->type() == booster)
            ItemInfoObj_->PlayShow(concat("IDS_COMMON_SHOPPROP_WIN_2_", int(booster)), icon->object());
}

void UISettingsPopup::SendEmail() {
    const std::string body =
        concat("GuestID: ", int(Kw_Account::Instance().guestID), "\r\nLevel: ", int(player().openedLevel),
               "\r\n", crownLine(), "Version: ", Device::shared().appVersion(), "\r\n", std::string(60, '-'),
               "\r\nPlease describe your problem here: \r\n");
    Device::shared().openAddress(mailAddress(build().Email, "Subject", body));
}

void UISettingsPopup::OpenDlg(const std::string& key) {
    const auto button = std::ranges::find(dialogButtons_, key, [](const Ref<Object>& b) { return b->tag(); });
    Ref<Object>& opened = opened_.at(size_t(button - dialogButtons_.begin()));
    if (!opened) opened = PopupCreate::OpenPopup(Template(concat("keys/windows/", key)), false, "CanvasH");
}

void UISettingsPopup::PingfenButtonClick() {
    if (PopupCreate::OpenPopup(Template(ratingWindow))) object().get<Popup>()->Close();
}

void UISettingsPopup::GoToMap() {
    if (MyAdRotator::current && !player().GetIsShowBannerInLevel()) MyAdRotator::current->HideBanner();
    Transition::LoadLevel(FirstScene::mapOfLevel());
}

void UISettingsPopup::Replay() {
    engine::Engine::Instance().engineConfig.Add("autoPopup", float(engine::KwGameData::CurrentLevel));
    Transition::LoadLevel(FirstScene::mapOfLevel());
}

void UISettingsPopup::PlayAgain() { Transition::LoadLevel("PlayNew"); }

void UISettingsPopup::FireBaseCrashlyticsBtnOnClick() {
    throw std::runtime_error("test exception please ignore");
}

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
