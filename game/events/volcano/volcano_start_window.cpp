#include "engine/core/play_sound.h"
#include "game/events/volcano/volcano_data.h"
#include "game/events/volcano/volcano_start_window.h"
#include "game/ui/popup.h"
#include "game/ui/windows.h"
#include "platform/motion/tween.h"

namespace game {

using engine::GameEnum::GoodsType;

DESCRIBE(VolcanoStartWindow) {
    using C = VolcanoStartWindow;
    c.field("heads", &C::heads_).field("text", &C::text_).field("playButton", &C::playButton_);
    c.operation("OpenPanel", &C::openPanel);
}

void VolcanoStartWindow::onStart() {
    VolcanoData& trip = VolcanoData::instance();
    if (trip.state() != VolcanoRun::started) trip.start();
    const std::vector<VolcanoData::Rival> rivals = trip.rivals();
    for (size_t i = 0; i < heads_.size(); ++i) {
        const VolcanoData::Rival& rival = rivals[i % rivals.size()];
        heads_[i]->setLook(GoodsType(rival.headIcon), GoodsType(rival.headFrame));
    }
    start(gather());
}

Sequence VolcanoStartWindow::gather() {
    constexpr float time = 1.54f;
    co_await seconds(0.3);
    countTo(text_->object(), 0, VolcanoRun::players, time,
            [this](int count) { text_->setText(std::to_string(count)); });
    for (const Ref<HeadPicture>& head : heads_) {
        head->object().setActive(true);
        engine::playSound("VolcanoHeadShowSound", engine::SoundWay::solo);
        co_await seconds(time / float(heads_.size()));
    }
    engine::playSound("VolcanoMatchingEndSound", engine::SoundWay::solo);
    playButton_->setActive(true);
}

void VolcanoStartWindow::openPanel() {
    object().get<Popup>()->close();
    Windows::openOnce(VolcanoData::panel, "CanvasH");
}

}  // namespace game
