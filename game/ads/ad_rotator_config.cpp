#include "game/ads/ad_rotator_config.h"

#include <algorithm>

#include "engine/core/stored_value.h"
#include "platform/base/log.h"
#include "platform/base/text.h"

namespace game {

namespace {

constexpr std::string_view builtIn =
    "userid-2700418  giftbox-d5LfSMNdLNEyt3zvuf== newversion  refresh5 interval2 bcfg- fcfg-ad-un vcfg-ad-un "
    "admobmediation nofacebookevents nofacebooksdk hash-6b1f0c5e9ad2437f8e60b7c1d24a953e time-1544001772";
engine::Stored<std::string> lastText{"adrotator"};

constexpr std::string_view withAdapter = "admob";

bool has(std::string_view text, std::string_view word) { return text.find(word) != text.npos; }

// The highest number that stands behind the word, or -1.
int highestOf(std::string_view text, std::string_view word, int most) {
    while (most >= 0 && !has(text, platform::concat(word, most))) --most;
    return most;
}

bool isActive(const std::string& name) {
    const AdNetwork* network = AdRotatorConfig::networkByName(name);
    return network && network->isEnabled;
}

std::string_view next(const AdRotatorConfig::Networks& networks, std::string_view current) {
    auto from = networks.begin();
    if (!current.empty()) from = std::ranges::find(networks, current);
    if (!current.empty() && from != networks.end()) ++from;
    const auto found = std::find_if(from, networks.end(), isActive);
    return found == networks.end() ? std::string_view() : *found;
}

}  // namespace

void AdRotatorConfig::load() {
    lastText = std::string(builtIn);
    apply(builtIn);
    if (AdNetwork* network = networkByName(withAdapter)) network->isEnabled = true;
}

void AdRotatorConfig::apply(std::string_view text) {
    constexpr int refreshSeconds[] = {0, 30, 45, 60, 90, 120}, longest = 10;
    hasNewVersion |= has(text, "newversion");
    aggressiveMode = has(text, "aggrmode") || has(text, "interval0");
    usesMediation = has(text, "admobmediation");
    if (const int step = highestOf(text, "refresh", int(std::size(refreshSeconds)) - 1); step >= 0)
        refreshInterval = refreshSeconds[step];
    if (const int minutes = highestOf(text, "interval", longest); minutes >= 0)
        interstitialsInterval = minutes * 60;
    // Whatever networks a text lists, one has an adapter.
    bannerNetworks = interstitialNetworks = videoNetworks = {std::string(withAdapter)};
    constexpr std::string_view account = "userid-";
    for (const std::string_view word : platform::split(text, ' '))
        if (word.starts_with(account))
            accountId = int(platform::parseInt(word.substr(account.size())).value_or(accountId));
}

AdNetwork* AdRotatorConfig::networkByName(std::string_view name) {
    return name == withAdapter ? AdNetwork::current : nullptr;
}

std::string_view AdRotatorConfig::nextBannerNetwork(std::string_view current) const {
    return next(bannerNetworks, current);
}
std::string_view AdRotatorConfig::nextInterstitialNetwork(std::string_view current) const {
    return next(interstitialNetworks, current);
}
std::string_view AdRotatorConfig::nextVideoNetwork(std::string_view current) const {
    return next(videoNetworks, current);
}

}  // namespace game
