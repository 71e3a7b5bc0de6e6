// What the rest of the game asks of advertisements (AdRotator). Where there are none, as in the released
// game, `current` is empty; whoever offers a video or shows something between levels asks it first and does
// without.
#pragma once

namespace game {

class Ads {
  public:
    static inline Ads* current = nullptr;
    virtual ~Ads() = default;

    // What could be shown at once.
    virtual bool hasVideo() const = 0;
    virtual bool hasInterstitial() const = 0;
    virtual bool hasInterstitialVideo() const = 0;
    virtual bool hasBanner() const = 0;
    // How well the loaded ones pay, from 0 to 3.
    virtual int interstitialValue() const = 0;
    virtual int interstitialVideoValue() const = 0;

    // A video for which the player gets what Player::videoPurpose says; see GameEvents.
    // When it has ended in any way, or could not be shown, "EVENT_AWARD_ADVIDEO_CLOSE" follows.
    virtual void showVideo() = 0;
    virtual void loadVideo() = 0;
    virtual void showInterstitialVideo() = 0;
    // Between levels. The level's result waits for "EVENT_INTERSTITIAL_CLOSE", which follows in the same way.
    virtual void showInterstitial(bool withoutWait) = 0;
    virtual void showBanner() = 0;
    virtual void hideBanner() = 0;
    virtual void removeAds() = 0;  // for good: the player has paid for it
    virtual void muteLikeTheGame() = 0;
};

}  // namespace game
