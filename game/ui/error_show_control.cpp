#include "game/ui/error_show_control.h"

#include "game/ui/popup.h"
#include "game/ui/popup_create.h"

namespace game {

DESCRIBE(ErrorShowControl) {
    c.field("titleText", &ErrorShowControl::titleText_);
    c.field("msgText", &ErrorShowControl::msgText_);
    c.field("okBtnText", &ErrorShowControl::okBtnText_);
    c.field("cancelButton", &ErrorShowControl::cancelButton_);
    c.field("closeButton", &ErrorShowControl::closeButton_);
    c.operation("OnOKBtnClick", &ErrorShowControl::OnOKBtnClick);
    c.operation("OnCancelBtnClick", &ErrorShowControl::OnCancelBtnClick);
}

void ErrorShowControl::Open(const engine::Payload& message) {
    static Ref<Popup> shown;
    if (shown && !shown->closing()) return;
    const auto callback = [&](int index) {
        const bool given = index < message.size() && message[index].kind() == Value::Kind::callback;
        return given ? message[index].asCallback() : Callback();
    };
    Object* box = PopupCreate::OpenPopup(Template("keys/windows/msgBoxdlg"), true, "CanvasH2");
    if (!box) return;
    shown = box->get<Popup>();
    box->get<ErrorShowControl>()->Set(message[0].asText(), message[1].asText(),
                                      message.get<std::string>(2, {}), callback(3), callback(4));
}

void ErrorShowControl::Set(std::string_view title, std::string_view msg, std::string_view okStr,
                           BtnOnClickDelegate okOnClick, BtnOnClickDelegate cancelOnClick) {
    titleText_->setText(title);
    msgText_->setText(msg);
    if (!okStr.empty()) okBtnText_->setText(okStr);
    okBtnOnClickHander_ = std::move(okOnClick);
    cancelBtnOnClickHander_ = std::move(cancelOnClick);

    const bool question = bool(cancelBtnOnClickHander_);
    cancelButton_->setActive(question);
    closeButton_->setActive(!question);
    if (question) object().get<Popup>()->replaceClose = [this] { OnCancelBtnClick(); };
}

// The box begins to close first: the answer may open the next one.
void ErrorShowControl::answer(const BtnOnClickDelegate& call) {
    auto* popup = object().get<Popup>();
    if (popup->closing()) return;
    popup->Close();
    if (call) call();
}

}  // namespace game
