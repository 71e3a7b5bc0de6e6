#include "game/events/gold_level/gold_level_invite_window.h"

#include "engine/core/feature.h"
#include "engine/core/level_start.h"
#include "game/events/gold_level/gold_level_data.h"
#include "game/events/hard_road/hard_levels.h"
#include "game/home/building_award.h"
#include "game/live/event_period.h"
#include "game/live/features.h"
#include "game/ui/popup.h"
#include "game/ui/time_text.h"
#include "game/ui/transition.h"
#include "game/ui/windows.h"
#include "platform/base/log.h"

namespace game {

DESCRIBE(GoldLevelInviteWindow) {
    using C = GoldLevelInviteWindow;
    c.field("playButton", &C::playButton_).field("nextTimeButton", &C::nextTimeButton_);
    c.field("nextTimeText", &C::nextTimeText_);
    c.operation("Play", &C::play);
}

void GoldLevelInviteWindow::open(int level) {
    if (Object* tip = Windows::openOnce(window, "CanvasH"))
        tip->get<GoldLevelInviteWindow>()->goldLevel_ = level;
}

void GoldLevelInviteWindow::onStart() {
    const bool done = goldLevel_ == 0 && GoldLevelData::instance().isCompleted == 1;
    playButton_->setActive(!done);
    nextTimeButton_->setActive(done);
}

void GoldLevelInviteWindow::onUpdate() {
    if (goldLevel_ != 0) return;
    const int left = Features::instance().secondsLeft(engine::GameEnum::Feature::GoldLevel);
    if (std::exchange(shownSecond_, left) == left) return;
    if (left == EventPeriod::over) return object().get<Popup>()->close();
    nextTimeText_->setText(timeAsText(left));
}

void GoldLevelInviteWindow::play() {
    if (!Transition::loadLevel("PlayNew")) return;
    // The building whose reward was looked at before isn't meant by the level of the day.
    if (goldLevel_ == 0) BuildingAward::instance().inPlay = -1;
    engine::LevelStart::choose(goldLevel_ != 0 ? goldLevel_ : GoldLevelData::instance().todaysLevel());
}

}  // namespace game
