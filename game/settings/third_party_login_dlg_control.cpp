#include "game/settings/third_party_login_dlg_control.h"

#include "game/account/third_part_login.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"

namespace game {

DESCRIBE(ThirdPartyLoginDlgControl) {
    using C = ThirdPartyLoginDlgControl;
    c.field("award", &C::award_).field("tipText", &C::tipText_).field("buttonText", &C::buttonText_);
    c.operation("OnClickFacebookLogin", &C::OnClickFacebookLogin);
}

DESCRIBE(ThirdPartyLoginResultDlgControl) {
    using C = ThirdPartyLoginResultDlgControl;
    c.field("mark", &C::mark_).field("message", &C::message_);
    c.operation("Close", &C::Close);
}

namespace {

using Result = ThirdPartyLoginResultDlgControl;
ThirdPartLogin& account() { return ThirdPartLogin::Instance(); }

}  // namespace

const engine::EventTable<ThirdPartyLoginDlgControl> ThirdPartyLoginDlgControl::events = {
    {"EVENT_THIRDPART_LOGIN_COMPLETE",
     [](ThirdPartyLoginDlgControl& window, const engine::Payload& p) {
         window.showResult(p[0].asBool() ? Result::facebookLoginSuc : Result::facebookLoginFail);
     }},
    {"EVENT_THIRDPART_LOGOUT_COMPLETE",
     [](ThirdPartyLoginDlgControl& window, const engine::Payload&) {
         window.showResult(Result::facebookLogout);
     }},
};

void ThirdPartyLoginDlgControl::onCreate() {
    events.registerFor(*this);
    refresh();
}

void ThirdPartyLoginDlgControl::refresh() {
    const bool loggedIn = account().IsFacebookLogin();
    award_->setActive(!loggedIn && account().alreadyGotLoginRewards == 0);
    tipText_->setText(!loggedIn              ? "IDS_UI_SAVE_PROGRESS_TEXT"
                      : account().isMerged() ? "IDS_UI_PROGRESS_IS_SAVED"
                                             : "IDS_UI_PROGRESS_WAITS");
    buttonText_->setText(loggedIn ? "IDS_UI_LOG_OUT" : "IDS_UI_LOG_IN");
}

void ThirdPartyLoginDlgControl::OnClickFacebookLogin() {
    if (!account().IsFacebookLogin()) return account().LoginThirdPart();
    const Callback logout = [] { account().Logout(); }, stay = [] {};
    engine::EventSystem::Instance().PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", "IDS_UI_LOG_OUT_TEXT",
                                              "", logout, stay);
}

// A failure can be tried again here.
void ThirdPartyLoginDlgControl::showResult(int result) {
    refresh();
    Object* window =
        PopupCreate::OpenPopup(Template("keys/windows/thirdPartyLoginResultDlg"), true, "CanvasH");
    if (!window) return;
    auto* dialog = window->get<Result>();
    dialog->show(Result::DlgType(result));
    if (result == Result::facebookLoginFail) return;
    if (result == Result::facebookLoginSuc) dialog->Init([] { account().GetGameDataFromFirebase(); });
    object().get<Popup>()->Close();
}

void ThirdPartyLoginResultDlgControl::show(DlgType type) {
    constexpr std::string_view messages[] = {"IDS_UI_LOGIN_DONE", "IDS_MSGBOX_ERR1", "IDS_UI_LOGOUT_DONE"};
    mark_->picture = Picture(type == facebookLoginFail ? "iconCross" : "iconCheck");
    message_->setText(messages[type]);
}

}  // namespace game
