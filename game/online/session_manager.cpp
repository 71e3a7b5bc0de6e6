#include "game/online/session_manager.h"

#include "engine/core/kw_game_data.h"
#include "platform/base/clock.h"

namespace game {

DESCRIBE(SessionManager) {}

void SessionManager::OnLevelStart() {
    ++SessionLevelPlays;
    LifetimeLevelPlays += 1;
}

void SessionManager::OnLevelCompleted() {
    ++SessionLevelWins;
    LifeTimeLevelWins += 1;
    LastLevel = LastLevelLoses = 0;
}

void SessionManager::OnMissionFailed() {
    const int level = engine::KwGameData::CurrentLevel;
    LastLevelLoses = level == LastLevel ? LastLevelLoses + 1 : 1;
    LastLevel = level;
}

void SessionManager::onPause(bool paused) {
    if (paused) keepTime();
}

void SessionManager::onSceneLoaded(std::string_view) {
    ExtraMovesBought = 0;
    keepTime();
}

void SessionManager::keepTime() {
    const double now = Clock::shared().now();
    LifeTimeSessionTime += float(now - keptAt_);
    keptAt_ = now;
}

}  // namespace game
