// The part of Player that keeps the best score and stars of each level.
#include <algorithm>

#include "game/player/player.h"

namespace game {

namespace {

std::string keyOf(int level, std::string_view what) { return "level" + std::to_string(level).append(what); }

constexpr std::string_view scoreKey = "-score";
constexpr std::string_view starsKey = "-stars";

}  // namespace

Player::BestResult Player::bestResultOf(int level) const {
    const Settings& settings = Settings::shared();
    if (settings.has(keyOf(level, starsKey)))
        return {std::clamp(settings.getInt(keyOf(level, starsKey)), 0, 3),
                std::max(settings.getInt(keyOf(level, scoreKey)), 0)};
    if (level < openedLevel) return {3, 10000};
    return {};
}

int Player::saveLevelResult(int level, int score, int star, bool firstPass) {
    const bool none = firstPass && !Settings::shared().has(keyOf(level, starsKey));
    const BestResult before = none ? BestResult() : bestResultOf(level);
    setLevelResult(level, {std::max(star, before.star), std::max(score, before.score)});
    return before.star;
}

void Player::setLevelResult(int level, const BestResult& result) {
    Settings::shared().setInt(keyOf(level, scoreKey), result.score);
    Settings::shared().setInt(keyOf(level, starsKey), result.star);
}

void Player::forgetLevelResults() {
    const int last = std::max<int>(openedLevel, Settings::shared().getInt("max_level_key")) + 1;
    for (int level = 1; level <= last; ++level)
        for (std::string_view key : {scoreKey, starsKey}) Settings::shared().remove(keyOf(level, key));
}

int Player::allStars() const {
    int stars = 0;
    for (int level = 1; level <= openedLevel; ++level) stars += starsOf(level);
    return stars;
}

}  // namespace game
