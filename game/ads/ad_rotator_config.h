// How advertisements are run: a text of words that comes with the game says how often they may come and which
// networks are asked for each format, one after the other. AdRotator loads it when it begins and every half
// an hour.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/ads/ad_network.h"

namespace game {

class AdRotatorConfig {
  public:
    using Networks = std::vector<std::string>;

    bool aggressiveMode = false;      // what comes between levels doesn't wait for the interval
    int interstitialsInterval = 120;  // seconds from one of them to the next
    int refreshInterval = 40;         // of banners; with 0, no other network is asked for one that failed
    bool hasNewVersion = false, usesMediation = false;
    int accountId = 0;  // of the account with the networks
    Networks bannerNetworks, interstitialNetworks, videoNetworks;

    // The text that comes with the game. The settings show which one was applied last.
    void load();
    // What a text doesn't name stays as it is.
    void apply(std::string_view text);

    // None for a name without an adapter.
    static AdNetwork* networkByName(std::string_view name);
    // The first active one after `current`, or of all when that is empty; empty when there is none.
    std::string_view nextBannerNetwork(std::string_view current) const;
    std::string_view nextInterstitialNetwork(std::string_view current) const;
    std::string_view nextVideoNetwork(std::string_view current) const;
};

}  // namespace game
