#include "game/account/whose_progress_control.h"

#include "game/config/localization.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"

namespace game {

DESCRIBE(WhoseProgressControl) {
    using C = WhoseProgressControl;
    c.field("accountLevel", &C::accountLevel_).field("deviceLevel", &C::deviceLevel_);
    c.field("accountCoins", &C::accountCoins_).field("deviceCoins", &C::deviceCoins_);
    c.operation("TakeAccount", &C::TakeAccount).operation("TakeDevice", &C::TakeDevice);
}

void WhoseProgressControl::ask(Progress account, Progress device, std::function<void(bool)> answered) {
    Object* window = PopupCreate::OpenPopup(Template("keys/windows/whoseProgressDlg"), true, "CanvasH2");
    if (!window) return;
    auto* question = window->get<WhoseProgressControl>();
    question->accountLevel_->setText(Localization::With("IDS_COMMON_LEVELENDWINDOW_WIN_1", account.level));
    question->deviceLevel_->setText(Localization::With("IDS_COMMON_LEVELENDWINDOW_WIN_1", device.level));
    question->accountCoins_->setText(std::to_string(account.coins));
    question->deviceCoins_->setText(std::to_string(device.coins));
    question->answered_ = std::move(answered);
}

void WhoseProgressControl::answer(bool account) {
    Popup& popup = *object().get<Popup>();
    if (popup.closing()) return;
    popup.Close();
    if (answered_) answered_(account);
}

}  // namespace game
