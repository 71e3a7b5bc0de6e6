#include "game/level_end/leave_level_window.h"

#include "engine/core/event_system.h"
#include "engine/core/level_start.h"
#include "engine/core/player.h"
#include "engine/core/player_lives.h"
#include "game/boosters/level_start_view.h"
#include "game/player/level_booking.h"
#include "game/ui/popup.h"

namespace game {

DESCRIBE(LeaveLevelWindow) {
    c.field("levelNumber", &LeaveLevelWindow::levelNumber_);
    c.field("loseLifeTip", &LeaveLevelWindow::loseLifeTip_);
    c.field("keepLifeTip", &LeaveLevelWindow::keepLifeTip_);
    c.field("infiniteLifeMark", &LeaveLevelWindow::infiniteLifeMark_);
    c.field("winStreakTipRoot", &LeaveLevelWindow::winStreakTipRoot_);
    c.operation("PlayAgain", &LeaveLevelWindow::playAgain);
    c.operation("QuitLevel", &LeaveLevelWindow::quitLevel);
    c.operation("Close", &LeaveLevelWindow::close);
}

namespace {

engine::EventSystem& bus() { return engine::EventSystem::instance(); }
engine::Player& player() { return engine::Player::instance(); }

}  // namespace

void LeaveLevelWindow::onStart() {
    levelNumber_->setText(
        LevelStartView::titleOf(engine::LevelStart::chosen.number, engine::LevelStart::chosen.kind));
    loseLifeTip_->setActive(LevelBooking::costsLife());
    keepLifeTip_->setActive(!LevelBooking::costsLife());
    infiniteLifeMark_->setActive(engine::PlayerLives::instance().unlimitedSeconds() > 0);
    object().get<Popup>()->insteadOfClose = [this] { close(); };
}

bool LeaveLevelWindow::leave() {
    return !left_ && !winStreakTipRoot_->holdsBack() && !std::exchange(left_, true);
}

void LeaveLevelWindow::playAgain() {
    if (!leave()) return;
    object().get<Popup>()->close();  // the start window comes in its place
    bus().send("EVENT_PLAY_AGAIN", player().isCrownLevel());
}

void LeaveLevelWindow::quitLevel() {
    if (leave()) bus().send("EVENT_QUIT_MAP", engine::GameEnum::LevelResult::lose);
}

void LeaveLevelWindow::close() {
    if (left_) return;
    object().get<Popup>()->close();
    bus().send("EVENT_PAUSEDLG_CONTINUE");
}

}  // namespace game
