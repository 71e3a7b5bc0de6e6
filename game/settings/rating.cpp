#include "game/settings/rating.h"

#include "engine/core/configure.h"
#include "engine/core/game_config.h"
#include "engine/core/vavara_zodada_data.h"
#include "engine/core/web_log.h"
#include "game/online/fire_base_warp.h"
#include "game/online/web_records.h"
#include "game/ui/popup_create.h"
#include "platform/base/log.h"
#include "platform/services/device.h"

namespace game {

namespace {

enum Action { starsShown = 1, starsClosed = 2, reasonsClosed = 5, reasonsSent = 6 };

int openedLevel() { return engine::VavaraZodadaData::Instance().openedLevel; }
void send(WebRecords::Json record) { engine::WebLog::Instance().SendUserDataToWeb(std::move(record)); }
Template window(std::string_view name) { return Template(concat("UI/LevelMap/Rating/", name)); }

}  // namespace

DESCRIBE(RatingStars) {
    using C = RatingStars;
    c.field("PingFenBtn", &C::PingFenBtn_)
        .field("DescribeObj", &C::DescribeObj_)
        .field("StarObj", &C::StarObj_);
    c.operation("StarClick", &C::StarClick).operation("PingFenClick", &C::PingFenClick);
}

void RatingStars::onCreate() {
    object().get<Popup>()->closeCallBack = [this](bool) {
        if (answered_) return;
        send(WebRecords::UserOpinionCancelData(openedLevel(), starNumber_));
        FireBaseWarp::CommentEvent(starsClosed, std::to_string(starNumber_), "");
    };
}

void RatingStars::onStart() {
    send(WebRecords::UserOpinionOpenData(openedLevel()));
    FireBaseWarp::CommentEvent(starsShown, "", "");
}

void RatingStars::StarClick(int number) {
    engine::Configure::Instance().StarLevel = starNumber_ = number;
    DescribeObj_->setText(concat("IDS_RATING_", number));
    PingFenBtn_->setActive(true);
    for (size_t i = 0; i < StarObj_.size(); ++i) StarObj_[i]->setActive(int(i) < number);
}

void RatingStars::PingFenClick() {
    constexpr int most = 5;
    Object* next = PopupCreate::OpenPopup(window(starNumber_ == most ? "RatingStore" : "RatingReasons"));
    if (!next) return;
    if (auto* reasons = next->get<RatingReasons>()) reasons->star = starNumber_;
    answered_ = true;
    object().get<Popup>()->Close();
}

DESCRIBE(RatingReasons) {
    using C = RatingReasons;
    c.field("SubmissionBtn", &C::SubmissionBtn_).field("reasons", &C::reasons_);
    c.operation("SubmissionClick", &C::SubmissionClick);
}

void RatingReasons::onCreate() {
    for (const Ref<Toggle>& reason : reasons_) reason->changed.add(*this, &RatingReasons::ToggleClick);
    object().get<Popup>()->closeCallBack = [this](bool) {
        if (!sent_) report(1, reasonsClosed);
    };
    ToggleClick();
}

void RatingReasons::ToggleClick() {
    SubmissionBtn_->setActive(std::ranges::any_of(reasons_, &Toggle::on, &Ref<Toggle>::get));
}

// The last number has no comma, which the server's lists rely on.
std::string RatingReasons::GetChoice() const {
    std::string choice;
    for (size_t i = 0; i < reasons_.size(); ++i)
        if (reasons_[i]->on()) choice += std::to_string(i + 1) + (i + 1 < reasons_.size() ? "," : "");
    return choice;
}

void RatingReasons::report(int flag, int action) const {
    send(WebRecords::UserOpinionData(openedLevel(), GetChoice(), star, flag));
    FireBaseWarp::CommentEvent(action, std::to_string(star), GetChoice());
}

void RatingReasons::SubmissionClick() {
    if (!PopupCreate::OpenPopup(window("RatingThanks"))) return;
    report(2, reasonsSent);
    engine::Configure::Instance().HateGame = 1;
    Settings::shared().setInt("is_pingfen_ok", 1);
    sent_ = true;
    object().get<Popup>()->Close();
}

DESCRIBE(RatingStore) { c.operation("OpenStore", &RatingStore::OpenStore); }

void RatingStore::OpenStore() {
    Device::shared().openAddress(engine::GameConfig::Instance().GooglePlusURL);
    object().get<Popup>()->Close();
}

}  // namespace game
