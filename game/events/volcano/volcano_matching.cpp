#include "game/events/volcano/volcano_matching.h"

#include "engine/core/play_sound.h"
#include "game/events/volcano/volcano_data.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/motion/tween.h"

namespace game {

using engine::GameEnum::propsType;

DESCRIBE(VolcanoMatching) {
    using C = VolcanoMatching;
    c.field("headsRoot", &C::headsRoot_).field("text", &C::text_).field("playBtn", &C::playBtn_);
    c.operation("OnPlayBtn", &C::OnPlayBtn);
}

void VolcanoMatching::onStart() {
    VolcanoData& trip = VolcanoData::Instance();
    if (trip.ActivityState() != VolcanoRun::Started) trip.SetResidueTime();
    const std::vector<VolcanoData::Rival> rivals = trip.rivals();
    for (size_t i = 0; i < headsRoot_.size(); ++i) {
        const VolcanoData::Rival& rival = rivals[i % rivals.size()];
        headsRoot_[i]->Set(propsType(rival.headIcon), propsType(rival.headFrame));
    }
    start(gather());
}

Sequence VolcanoMatching::gather() {
    constexpr float time = 1.54f;
    co_await seconds(0.3);
    countTo(text_->object(), 0, VolcanoRun::players, time,
            [this](int count) { text_->setText(std::to_string(count)); });
    for (const Ref<HeadControl>& head : headsRoot_) {
        head->object().setActive(true);
        engine::playSound("VolcanoHeadShowSound", engine::SoundWay::solo);
        co_await seconds(time / float(headsRoot_.size()));
    }
    engine::playSound("VolcanoMatchingEndSound", engine::SoundWay::solo);
    playBtn_->setActive(true);
}

void VolcanoMatching::OnPlayBtn() {
    object().get<Popup>()->Close();
    PopupCreate::OpenOnce(VolcanoData::panel, "CanvasH");
}

}  // namespace game
