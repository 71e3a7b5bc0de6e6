#include "game/settings/gift_code_dlg_control.h"

#include "game/events/gift_codes.h"
#include "game/online/kw_client.h"
#include "game/ui/popup.h"

namespace game {

DESCRIBE(GiftCodeDlgControl) {
    c.field("inputField", &GiftCodeDlgControl::inputField_).field("okButton", &GiftCodeDlgControl::okButton_);
    c.operation("OkBtnClick", &GiftCodeDlgControl::OkBtnClick);
}

namespace {

void say(std::string_view text) {
    engine::EventSystem::Instance().PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE", text);
}

}  // namespace

const engine::EventTable<GiftCodeDlgControl> GiftCodeDlgControl::events = {
    {"EVENT_EXCHANGE_GIFT_PACK_COMPLETE",
     [](GiftCodeDlgControl& window, const engine::Payload& p) {
         window.okButton_->setInteractable(true);
         window.answered(p[0].asInt(), !p[1].asText().empty());
     }},
};

void GiftCodeDlgControl::OkBtnClick() {
    inputField_->end();
    if (inputField_->text().empty()) return;
    if (!GiftCodes::enter(inputField_->text())) return say("IDS_MSGBOX_ERR2");
    okButton_->setInteractable(false);  // until the answer
}

// The goods are the player's already.
void GiftCodeDlgControl::answered(int code, bool brings) {
    const bool reached = code < Kw_Client::noConnection || code > Kw_Client::notUnderstood;
    if (!reached || !brings) return say(reached ? "IDS_MSGBOX_ERR2" : "IDS_MSGBOX_ERR1");
    object().get<Popup>()->Close();
}

}  // namespace game
