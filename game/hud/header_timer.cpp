#include "game/hud/header_timer.h"

#include "engine/board/live_level.h"
#include "engine/core/play_sound.h"
#include "platform/base/log.h"

namespace game {

using engine::liveLevel;

DESCRIBE(HeaderTimer) {
    c.field("timerNumber", &HeaderTimer::timerNumber_).field("clips", &HeaderTimer::clips_);
}

void HeaderTimer::onEnable() {
    if (clips_) clips_->stop();
    shown_ = -1;
}

void HeaderTimer::onUpdate() {
    constexpr int most = 599, warning = 30, ticking = 10, reminder = 3;
    const int left = std::min(int(liveLevel().run.secondsLeft), most);
    if (left == shown_) return;
    shown_ = left;
    const int seconds = left % 60;
    if (timerNumber_) timerNumber_->setText(concat(left / 60, seconds < 10 ? ":0" : ":", seconds));
    // Each half minute it is called to mind; the last one for good.
    if (seconds == warning && clips_) clips_->play("Warning");
    if (left > warning && seconds == warning - reminder && clips_) clips_->stop();
    if (liveLevel().mode() != engine::GameEnum::LevelMode::Play) return;
    if (left == warning) engine::playSound("FewSecondsSound");
    if (left <= ticking && left > 0) engine::playSound("SecondSound");
}

}  // namespace game
