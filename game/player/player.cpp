#include "game/player/player.h"

#include <algorithm>

#include "engine/core/engine_config.h"
#include "game/hooks.h"
#include "game/player/ads.h"
#include "game/player/player_messages.h"
#include "platform/scene/world.h"

namespace game {

namespace {

engine::Stored<std::string> registerDateText{"string_register_date_time"};
constexpr std::string_view mapLevelsKey = "max_level_key";

}  // namespace

Player::Player() = default;
Player::~Player() = default;

int Player::limited(int64_t coins) { return coins > mostCoins ? mostCoins - 1 : int(coins); }

void Player::setCoins(int64_t coin, bool updateUI) {
    coins_ = limited(coin);
    if (updateUI) coinsChanged.sendLater(coins());
    Hooks::saveInProgress("playerCoin", coins());
}

void Player::setBuildCoins(int64_t coin) { buildCoins_ = limited(coin); }

void Player::setOpenedLevel(int level) {
    openedLevel = level;
    const int last = Settings::shared().getInt("max_level_key", -1);
    const bool wholeMapDone = completedLevel == last && level == last;
    if (!wholeMapDone) completedLevel = std::min<int>(completedLevel, level - 1);
}

bool Player::isAheadOfGame() const { return Settings::shared().getInt(openedLevel.key()) > lastLevel; }

void Player::removeAds() {
    adsRemoved = 1;
    if (Ads::current) Ads::current->removeAds();
}

void Player::setHasPlayed(int num) {
    hasPlayed = num;
    if (num == 1) registerDateText = Clock::shared().local().text();
}

DateTime Player::registerDate() const {
    DateTime date;
    DateTime::parse(registerDateText.get(), date);
    return date;
}

void Player::setNextStarChest(int id) {
    nextStarChest = id;
    Hooks::saveInProgress("starAwardId", id);
}

bool Player::showsBannerInLevel() const {
    return openedLevel >= engine::Engine::instance().engineConfig.getInt("LevelBannerLevel");
}

int Player::savedMapLevels() { return Settings::shared().getInt(mapLevelsKey, -1); }

void Player::setMapLevels(int number) {
    lastLevel = mapLevels = number;
    Settings::shared().setInt(mapLevelsKey, number);
}

}  // namespace game
