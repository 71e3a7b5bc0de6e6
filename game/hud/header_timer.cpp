#include "game/hud/header_timer.h"

#include "engine/board/live_level.h"
#include "engine/core/play_sound.h"
#include "engine/level/level_controller.h"
#include "engine/level/level_save_data.h"
#include "platform/base/log.h"

namespace game {

using engine::builtBoard;
using engine::EventSystem;
using engine::LevelController;
using engine::LevelSaver;
using engine::liveLevel;

DESCRIBE(HeaderTimer) {
    c.field("timerNumber", &HeaderTimer::timerNumber_).field("clips", &HeaderTimer::clips_);
}

void HeaderTimer::onEnable() {
    if (clips_) clips_->stop();
    shown_ = -1;
    const engine::Board* board = builtBoard();
    const Json* saved = liveLevel().fromSave ? LevelSaver::instance().gameValue(savedTime) : nullptr;
    setTime(saved && saved->is_number() ? saved->get<float>() : board ? float(liveLevel().timeLimit) : 0);
}

void HeaderTimer::setTime(float newTime) { countDown_ = std::clamp(newTime, 0.0f, 100000.0f); }

void HeaderTimer::onUpdate() {
    showTime();
    if (liveLevel().mode() != engine::GameEnum::LevelMode::Play) return;
    countDown_ = std::max(0.0f, countDown_ - frameTime);
    LevelController* controller = LevelController::current.get();
    // The last target may be met while its piece still flies.
    if (countDown_ == 0 && controller && !controller->isLevelCompleted()) controller->ending.onTimeUp();
}

void HeaderTimer::showTime() {
    constexpr int most = 599, warning = 30, ticking = 10, reminder = 3;
    const int left = std::min(int(countDown_), most);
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
