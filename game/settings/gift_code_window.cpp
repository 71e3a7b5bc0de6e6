#include "game/settings/gift_code_window.h"

#include "game/events/gift_codes.h"
#include "game/events/server_requests.h"
#include "game/online/server_client.h"
#include "game/ui/message_window.h"
#include "game/ui/popup.h"

namespace game {

DESCRIBE(GiftCodeWindow) {
    c.field("inputField", &GiftCodeWindow::inputField_).field("okButton", &GiftCodeWindow::okButton_);
    c.operation("EnterCode", &GiftCodeWindow::enterCode);
}

namespace {

void say(std::string_view text) { MessageWindow::open("IDS_MSGBOX_TITLE", text); }

}  // namespace

void GiftCodeWindow::onCreate() {
    giftCodeAnswered.add(*this, [this](int answer, const std::string& goods) {
        okButton_->setInteractable(true);
        answered(answer, !goods.empty());
    });
}

void GiftCodeWindow::enterCode() {
    inputField_->end();
    if (inputField_->text().empty()) return;
    if (!GiftCodes::enter(inputField_->text())) return say("IDS_MSGBOX_ERR2");
    okButton_->setInteractable(false);  // until the answer
}

// The goods are the player's already.
void GiftCodeWindow::answered(int code, bool brings) {
    const bool reached = code < ServerClient::noConnection || code > ServerClient::notUnderstood;
    if (!reached || !brings) return say(reached ? "IDS_MSGBOX_ERR2" : "IDS_MSGBOX_ERR1");
    object().get<Popup>()->close();
}

}  // namespace game
