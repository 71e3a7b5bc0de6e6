#include "game/events/gift_codes.h"
#include "game/online/server_client.h"
#include "game/settings/gift_code_window.h"
#include "game/ui/popup.h"

namespace game {

DESCRIBE(GiftCodeWindow) {
    c.field("inputField", &GiftCodeWindow::inputField_).field("okButton", &GiftCodeWindow::okButton_);
    c.operation("EnterCode", &GiftCodeWindow::enterCode);
}

namespace {

void say(std::string_view text) {
    engine::EventSystem::instance().send("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", text);
}

}  // namespace

const engine::EventTable<GiftCodeWindow> GiftCodeWindow::events = {
    {"EVENT_EXCHANGE_GIFT_PACK_COMPLETE",
     [](GiftCodeWindow& window, const engine::Payload& p) {
         window.okButton_->setInteractable(true);
         window.answered(p[0].asInt(), !p[1].asText().empty());
     }},
};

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
