#include "game/ui/pause_window.h"

#include "engine/board/live_level.h"
#include "engine/core/player_lives.h"
#include "game/player/level_booking.h"
#include "game/player/level_look.h"
#include "game/player/mini_game.h"
#include "game/ui/popup.h"
#include "game/ui/windows.h"
#include "platform/app/application.h"
#include "platform/scene/world.h"

namespace game {

using engine::EventSystem;
using engine::liveLevel;
using engine::GameEnum::LevelMode;

DESCRIBE(PauseWindow) {
    c.operation("Resume", &PauseWindow::resume);
    c.operation("QuitLevel", &PauseWindow::quitLevel);
}

const engine::EventTable<PauseWindow> PauseWindow::events = {
    {"EVENT_PAUSEDLG_CONTINUE", [](PauseWindow& pause, const engine::Payload&) { pause.resume(); }},
    {"EVENT_PLAY_AGAIN",
     [](PauseWindow& pause, const engine::Payload&) {
         constexpr float covered = 0.3f;     // by the start window
         destroy(&pause.object(), covered);  // there is nothing to go on with
     }},
};

void PauseWindow::onCreate() { events.registerFor(*this); }

void PauseWindow::onEnable() {
    pause_.emplace();
    object().get<Popup>()->onClose = [this](bool) { pause_.reset(); };
}

void PauseWindow::resume() { object().get<Popup>()->close(); }

// Levels beside the road are left without a question: a gold level costs nothing, and a small game has an end
// of its own.
void PauseWindow::quitLevel() {
    if (liveLevel().mode() != LevelMode::Paused) return;  // it is being left
    if (isGoldLevel()) {
        if (LevelBooking::costsLife()) engine::PlayerLives::instance().changeLife(1);
        return EventSystem::instance().send("EVENT_QUIT_MAP", engine::GameEnum::LevelResult::quit);
    }
    if (!MiniGame::isPlaying) return EventSystem::instance().send("EVENT_STOP_LEVEL");
    MiniGame::runGoesOn = false;
    Windows::open(Template("keys/windows/MiniGamesTip"));
}

DESCRIBE(QuitWindow) { c.operation("QuitGame", &QuitWindow::quitGame); }

void QuitWindow::quitGame() { Application::shared().quit(); }

}  // namespace game
