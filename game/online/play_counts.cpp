#include "game/online/play_counts.h"

#include "engine/core/level_start.h"
#include "engine/core/text_codec.h"
#include "platform/base/clock.h"
#include "platform/base/log.h"

namespace game {

DESCRIBE(PlayCounts) {}

namespace {

struct Count {
    std::string_view key, name;
};
constexpr Count counts[] = {{"lifetime-purchases", "purchases"},
                            {"lifetime-adviews", "videos"},
                            {"lifetime-extramoveadviews", "videos for moves"},
                            {"lifetime-spins", "free spins"},
                            {"lifetime-paidspins", "spins for videos"},
                            {"lifetime-promos", "coins by gift codes"}};

engine::Stored<std::string> lastOffer{"lastoffer"};

// They are scrambled in the settings.
int read(const Count& count) {
    return engine::TextCodec::decryptInt(Settings::shared().getText(count.key), 0);
}

}  // namespace

void PlayCounts::count(Counter what, int number) {
    const Count& count = counts[what];
    Settings::shared().setText(count.key, engine::TextCodec::encryptInt(read(count) + number));
}

void PlayCounts::noteOffer(std::string_view product) {
    lastOffer = concat(product, ", ", Clock::shared().local().text());
}

std::string PlayCounts::statistics() const {
    std::string text = concat("levels: ", lifetimeLevelPlays.get(), ", won ", lifetimeLevelWins.get(), "\n");
    for (const Count& count : counts) text += concat(count.name, ": ", read(count), "\n");
    return text + concat("last offer: ", lastOffer.get(), "\n");
}

void PlayCounts::noteStart() {
    ++sessionLevelPlays;
    lifetimeLevelPlays += 1;
}

void PlayCounts::noteWin() {
    ++sessionLevelWins;
    lifetimeLevelWins += 1;
    lastLevel = lossesInARow = 0;
}

void PlayCounts::noteLoss() {
    const int level = engine::LevelStart::present().number;
    lossesInARow = level == lastLevel ? lossesInARow + 1 : 1;
    lastLevel = level;
}

void PlayCounts::onPause(bool paused) {
    if (paused) keepTime();
}

void PlayCounts::onSceneLoaded(std::string_view) {
    extraMovesBought = 0;
    keepTime();
}

void PlayCounts::keepTime() {
    const double now = Clock::shared().now();
    lifetimeSessionTime += float(now - keptAt_);
    keptAt_ = now;
}

}  // namespace game
