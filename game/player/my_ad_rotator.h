// What the rest of the game asks of advertisements (AdRotator). Where there are none, as in the released
// game, `current` is empty; whoever offers a video or shows something between levels asks it first and does
// without.
#pragma once

namespace game {

class MyAdRotator {
  public:
    static inline MyAdRotator* current = nullptr;
    virtual ~MyAdRotator() = default;

    // What could be shown at once.
    virtual bool IsVideoLoaded() const = 0;
    virtual bool IsInterstitialsLoaded() const = 0;
    virtual bool IsInterstitialVideoLoaded() const = 0;
    virtual bool IsBannersLoaded() const = 0;
    // How well the loaded ones pay, from 0 to 3.
    virtual int InterstitialValue() const = 0;
    virtual int InterstitialVideoValue() const = 0;

    // A video for which the player gets what VavaraZodadaData::VideoRequestType says; see GameEventProcess.
    // When it has ended in any way, or could not be shown, "EVENT_AWARD_ADVIDEO_CLOSE" follows.
    virtual void ShowVideoFast() = 0;
    virtual void RequestVideo() = 0;
    virtual void ShowInterstitialVideo() = 0;
    // Between levels. The level's result waits for "EVENT_INTERSTITIAL_CLOSE", which follows in the same way.
    virtual void ShowInterstitials(bool withoutWait) = 0;
    virtual void ShowBanner() = 0;
    virtual void HideBanner() = 0;
    virtual void RemoveAds() = 0;  // for good: the player has paid for it
};

}  // namespace game
