// The door to whoever has advertisements. The released game has none, so `current` is empty. AdRotator
// decides what is loaded and shown; an adapter only does as it is told and reports what became of it.
#pragma once

#include <functional>
#include <string>

namespace game {

enum class AdFormat { banner, interstitial, video, interstitialVideo };
inline constexpr int adFormatCount = 4;

enum class AdReport {
    loaded,
    loadFailed,
    opened,  // it covers the game
    rewarded,
    closed,
    showFailed,
    paid,
};
struct AdMoney {
    double value = 0;
    std::string currency, precision, adNetwork;
};

// What the player has answered to the question whether advertisements may know him.
enum class AdConsent { unknown, notRequired, required, obtained };

class AdNetwork {
  public:
    static inline AdNetwork* current = nullptr;
    virtual ~AdNetwork() = default;

    bool isEnabled = true;  // for all formats; each load of the configuration switches it on again

    // Every advertisement has a number, which the caller chose. Reports come on the main thread, never before
    // the call returns, and perhaps late, twice or never.
    std::function<void(int ad, AdReport what, const AdMoney& money)> report;

    virtual void start(std::function<void(bool ready)> done) = 0;
    // The dearer ones, of tier 0, are the hardest to get.
    virtual void load(int ad, AdFormat format, int tier) = 0;
    virtual void show(int ad) = 0;
    virtual void hide(int ad) = 0;  // a banner
    virtual void setMuted(bool muted) = 0;

    virtual AdConsent consent() const = 0;
    // Shows the form where the law asks for one. `agreed` is what the player chose.
    virtual void askConsent(bool again, std::function<void(bool agreed)> done) = 0;
    virtual void passOnConsent(bool agreed) = 0;  // to the partners
};

}  // namespace game
