#include "game/ui/pause_control.h"

#include "engine/core/configure.h"
#include "game/player/level_handle.h"
#include "game/player/level_look.h"
#include "game/player/mini_games_config.h"
#include "game/ui/popup.h"
#include "game/ui/popup_create.h"
#include "platform/app/application.h"
#include "platform/scene/world.h"

namespace game {

using engine::EventSystem;
using engine::KwMapData;
using engine::GameEnum::GameModes;

DESCRIBE(PauseControl) {
    c.operation("GameContinue", &PauseControl::GameContinue);
    c.operation("GameQuit", &PauseControl::GameQuit);
}

const engine::EventTable<PauseControl> PauseControl::events = {
    {"EVENT_PAUSEDLG_CONTINUE", [](PauseControl& pause, const engine::Payload&) { pause.GameContinue(); }},
    {"EVENT_PLAY_AGAIN",
     [](PauseControl& pause, const engine::Payload&) {
         constexpr float covered = 0.3f;     // by the start window
         destroy(&pause.object(), covered);  // there is nothing to go on with
     }},
};

void PauseControl::onCreate() { events.registerFor(*this); }

void PauseControl::onEnable() {
    pause_.emplace();
    object().get<Popup>()->closeCallBack = [this](bool) { pause_.reset(); };
}

void PauseControl::GameContinue() { object().get<Popup>()->Close(); }

// Levels beside the road are left without a question: a gold level costs nothing, and a small game has an end
// of its own.
void PauseControl::GameQuit() {
    if (KwMapData::Instance().gameMode() != GameModes::Paused) return;  // it is being left
    if (isGoldLevel()) {
        if (LevelHandle::costsLife()) engine::Configure::Instance().changeLife(1);
        return EventSystem::Instance().PushEvent("EVENT_QUIT_MAP", engine::GameEnum::levelResult::quit);
    }
    if (!MiniGamesConfig::IsGamesLevel) return EventSystem::Instance().PushEvent("EVENT_STOP_LEVEL");
    MiniGamesConfig::IsStartGame = false;
    PopupCreate::OpenPopup(Template("keys/windows/MiniGamesTip"));
}

DESCRIBE(OutControl) { c.operation("QuitGame", &OutControl::QuitGame); }

void OutControl::QuitGame() { Application::shared().quit(); }

}  // namespace game
