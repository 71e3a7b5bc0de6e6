#include "game/settings/gift_code_dlg_control.h"

#include "game/map/gift_control.h"
#include "game/online/kw_client.h"
#include "game/online/kw_get_info_from_s2c.h"
#include "game/online/server_event_process.h"
#include "game/ui/popup.h"

namespace game {

DESCRIBE(GiftCodeDlgControl) {
    c.field("inputField", &GiftCodeDlgControl::inputField_).field("okButton", &GiftCodeDlgControl::okButton_);
    c.operation("OkBtnClick", &GiftCodeDlgControl::OkBtnClick);
}

namespace {

// [{"Id":7,"Count":500,"Time":0}, ...], the time in minutes.
std::vector<engine::GameItemConf> readGoods(const std::string& text) {
    std::vector<engine::GameItemConf> goods;
    for (const platform::Json& one : platform::readJson(text)) {
        engine::GameItemConf& good = goods.emplace_back();
        Kw_GetInfoFromS2C::GetLongToInt("Id", one, good.id);
        Kw_GetInfoFromS2C::GetAmount("Count", one, good.num);
        Kw_GetInfoFromS2C::GetAmount("Time", one, good.minute);
    }
    return goods;
}

}  // namespace

const engine::EventTable<GiftCodeDlgControl> GiftCodeDlgControl::events = {
    {"EVENT_EXCHANGE_GIFT_PACK_COMPLETE",
     [](GiftCodeDlgControl& window, const engine::Payload& p) {
         window.okButton_->setInteractable(true);
         window.answered(p[0].asInt(), p[1].asText());
     }},
};

void GiftCodeDlgControl::OkBtnClick() {
    inputField_->end();
    if (inputField_->text().empty()) return;
    okButton_->setInteractable(false);  // until the answer
    ServerEventProcess::ExchangeGiftPack(inputField_->text());
}

void GiftCodeDlgControl::answered(int code, const std::string& goods) {
    const bool reached = code < Kw_Client::noConnection || code > Kw_Client::notUnderstood;
    if (!reached || goods.empty())
        return engine::EventSystem::Instance().PushEvent("EVENT_MSG_BOX_SHOW", "IDS_MSGBOX_TITLE",
                                                         reached ? "IDS_MSGBOX_ERR2" : "IDS_MSGBOX_ERR1");
    GiftControl::Give({.goods = readGoods(goods), .source = engine::GameEnum::OutputType::giftPack});
    object().get<Popup>()->Close();
}

}  // namespace game
