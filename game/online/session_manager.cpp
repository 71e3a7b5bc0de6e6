/*
 * Counts plays, wins, failures in a row and time played, partly in stored values that outlive the
 * run and partly in plain members that start at zero. Scene loads, pauses and quitting each add
 * the time since the last such moment. Purchases, videos and spins lie as encrypted texts under
 * keys of their own, and statistics() gathers lifetime counts into one text.
 */
#include "game/online/session_manager.h"

#include "engine/core/kw_game_data.h"
#include "engine/core/text_codec.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"

namespace game {

DESCRIBE(SessionManager) {}

namespace {

struct Count {
    std::string_view key, name;
};
// Indexed by SessionManager::Counter, so the order here must follow that enum; otherwise a number
// lands under another key.
constexpr Count counts[] = {{"lifetime-purchases", "purchases"},
                            {"lifetime-adviews", "videos"},
                            {"lifetime-extramoveadviews", "videos for moves"},
                            {"lifetime-spins", "free spins"},
                            {"lifetime-paidspins", "spins for videos"},
                            {"lifetime-promos", "coins by gift codes"}};

engine::Stored<std::string> lastOffer{"lastoffer"};

// They are scrambled in the settings.
int read(const Count& count) { return engine::TnUtil::DecryptInt(Settings::shared().getText(count.key), 0); }

}  // namespace

void SessionManager::count(Counter what, int number) {
    const Count& count = counts[what];
    Settings::shared().setText(count.key, engine::TnUtil::EncryptInt(read(count) + number));
}

void SessionManager::OnViewOffer(std::string_view product) {
    lastOffer = concat(product, ", ", Clock::shared().local().text());
}

std::string SessionManager::statistics() const {
    std::string text = concat("levels: ", LifetimeLevelPlays.get(), ", won ", LifeTimeLevelWins.get(), "\n");
    for (const Count& count : counts) text += concat(count.name, ": ", read(count), "\n");
    return text + concat("last offer: ", lastOffer.get(), "\n");
}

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
    // Compared before LastLevel changes: two failures at level 7 give 2, and one at level 8 then
    // gives 1.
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
    // Moved on at once, so that no stretch is added twice.
    keptAt_ = now;
}

}  // namespace game
