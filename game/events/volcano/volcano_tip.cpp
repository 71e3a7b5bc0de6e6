#include "game/events/volcano/volcano_tip.h"

#include "engine/core/switch_type.h"
#include "game/events/volcano/volcano_data.h"
#include "game/live/switch_runtime_man.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "game/ui/time_text.h"

namespace game {

DESCRIBE(VolcanoTip) {
    using C = VolcanoTip;
    c.field("activityRemainTime", &C::activityRemainTime_).field("activityTime", &C::activityTime_);
    c.field("playBtn", &C::playBtn_).field("normalText", &C::normalText_);
    c.field("timeOutObj", &C::timeOutObj_);
    c.operation("OnPlayBtn", &C::OnPlayBtn);
}

void VolcanoTip::onStart() {
    VolcanoData& trip = VolcanoData::Instance();
    trip.offered = Clock::shared().local().date();
    const bool timeOut = trip.ActivityState() == VolcanoRun::TimeOut;
    trip.seeTimeOut();
    normalText_->setActive(!timeOut);
    timeOutObj_->setActive(timeOut);
    activityTime_->setActive(isOpen());
    if (!isOpen()) {
        timeOutObj_->get<Text>()->setText("IDS_COMMON_SKYTRAVEL_17");
        playBtn_->getInChildren<Text>()->setText("IDS_COMMON_CONFIRM");
    }
    start(countDown());
}

// After the event's last day there is no other trip.
bool VolcanoTip::isOpen() {
    return SwitchRuntimeMan::Instance().IsOpen(engine::GameEnum::switchType::Volcano);
}

Sequence VolcanoTip::countDown() {
    for (;;) {
        activityRemainTime_->setText(ChangeTimeToString(VolcanoData::Instance().lastTime()));
        co_await seconds(0.5);
    }
}

void VolcanoTip::OnPlayBtn() {
    object().get<Popup>()->Close();
    if (isOpen()) PopupCreate::OpenOnce("UI/Events/VolcanoMatching", "CanvasH");
}

}  // namespace game
