#include "engine/core/player.h"

#include <algorithm>

#include "engine/core/engine_config.h"
#include "engine/core/hooks.h"
#include "engine/core/player_messages.h"
#include "platform/scene/world.h"
#include "platform/services/device.h"

namespace engine {

namespace {

Stored<std::string> registerDateText{"string_register_date_time"};
Stored<std::string> chosenLanguage{"Language_1_8_6"};
constexpr std::string_view mapLevelsKey = "max_level_key";

struct Language {
    std::string_view system, name;
};
constexpr Language languages[] = {
    {"ChineseSimplified", "zh-Hans"},
    {"Chinese", "zh-Hans"},
    {"ChineseTraditional", "Tzh-Hans"},
    {"English", "en"},
    {"Russian", "Russia"},
    {"German", "Germany"},
    {"French", "France"},
    {"Italian", "Italy"},
    {"Spanish", "Spain"},
    {"Portuguese", "Portugal"},
    {"Polish", "Polish"},
    {"Japanese", "Japanese"},
    {"Korean", "Korean"},
    {"Indonesian", "Indonesian"},
    {"Turkish", "Turkish"},
};

}  // namespace

Player::Player() = default;
Player::~Player() = default;

int Player::limited(int64_t coins) { return coins > mostCoins ? mostCoins - 1 : int(coins); }

void Player::setCoins(int64_t coin, bool updateUI) {
    coins_ = limited(coin);
    if (updateUI) coinsChanged.sendLater(coins());
    GameHooks::instance().saveNumber("playerCoin", coins());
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
    GameHooks::instance().removeAds();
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
    GameHooks::instance().saveNumber("starAwardId", id);
}

bool Player::showsBannerInLevel() const {
    return openedLevel >= Engine::instance().engineConfig.getInt("LevelBannerLevel");
}

std::string Player::language() {
    if (std::ranges::find(languages, chosenLanguage.get(), &Language::name) == std::end(languages)) {
        const std::string system = Device::shared().language();
        const auto* known = std::ranges::find(languages, system, &Language::system);
        chosenLanguage = std::string(known == std::end(languages) ? "en" : known->name);
    }
    return chosenLanguage;
}

void Player::setLanguage(std::string_view language) { chosenLanguage = std::string(language); }

int Player::savedMapLevels() { return Settings::shared().getInt(mapLevelsKey, -1); }

void Player::setMapLevels(int number) {
    lastLevel = mapLevels = number;
    Settings::shared().setInt(mapLevelsKey, number);
}

}  // namespace engine
