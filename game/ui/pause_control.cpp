#include "game/ui/pause_control.h"

#include "engine/level/game_manager.h"
#include "game/ui/popup.h"
#include "platform/app/application.h"

namespace game {

using engine::EventSystem;
using engine::GameManager;
using engine::KwMapData;
using engine::GameEnum::GameModes;

DESCRIBE(PauseControl) {
    c.operation("GameContinue", &PauseControl::GameContinue);
    c.operation("GameQuit", &PauseControl::GameQuit);
}

const engine::EventTable<PauseControl> PauseControl::events = {
    {"EVENT_PAUSEDLG_CONTINUE", [](PauseControl& pause, const engine::Payload&) { pause.GameContinue(); }}};

void PauseControl::onCreate() { events.registerFor(*this); }

void PauseControl::onEnable() {
    GameModes& mode = KwMapData::Instance().gameMode;
    oldModes_ = mode;
    mode = GameModes::Paused;
    object().get<Popup>()->closeCallBack = [this](bool) { resume(); };
}

// Pieces may have landed meanwhile: the board is asked again whether it is won, lost or has a match.
void PauseControl::resume() {
    GameModes& mode = KwMapData::Instance().gameMode;
    if (mode != GameModes::Paused) return;  // the level has ended
    mode = oldModes_;
    GameManager* controller = GameManager::current.get();
    if (controller && !controller->IsLevelCompleted()) EventSystem::Instance().PushEvent("PROCESS_MATCH");
}

void PauseControl::GameContinue() { object().get<Popup>()->Close(); }
void PauseControl::GameQuit() { EventSystem::Instance().PushEvent("EVENT_STOP_LEVEL"); }

DESCRIBE(OutControl) { c.operation("QuitGame", &OutControl::QuitGame); }

void OutControl::QuitGame() { Application::shared().quit(); }

}  // namespace game
