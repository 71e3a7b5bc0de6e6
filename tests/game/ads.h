// Advertisements, their forms of consent, and a store, that are there whenever a test wants them.
#pragma once

#include <string>

#include "game/ads/ad_consent.h"
#include "game/player/my_ad_rotator.h"
#include "game/shop/store.h"

struct Ads : game::MyAdRotator {
    Ads() { current = this; }
    ~Ads() override { current = nullptr; }

    bool normal = true, video = true, rewarded = true, banner = false;
    int normalValue = 2, videoValue = 3;
    int videosShown = 0;

    bool IsVideoLoaded() const override { return rewarded; }
    bool IsInterstitialsLoaded() const override { return normal; }
    bool IsInterstitialVideoLoaded() const override { return video; }
    bool IsBannersLoaded() const override { return banner; }
    int InterstitialValue() const override { return normalValue; }
    int InterstitialVideoValue() const override { return videoValue; }
    void ShowVideoFast() override { ++videosShown; }
    void RequestVideo() override {}
    void ShowInterstitials(bool) override {}
    void ShowInterstitialVideo() override {}
    void ShowBanner() override {}
    void HideBanner() override {}
    void RemoveAds() override {}
};

// Has all products and never answers an order.
struct SilentStore : game::Store {
    SilentStore() { current = this; }
    ~SilentStore() override { current = nullptr; }

    std::string bought;

    void products(std::vector<std::string>, std::function<void(bool)> done) override { done(true); }
    void openOrders(std::function<void(const std::vector<game::StoreOrder>&)>) override {}
    void buy(std::string product, std::function<void(Answer, const game::StoreOrder&)>) override {
        bought += product.substr(product.rfind('.') + 1);
    }
    void consume(std::string) override {}
};

// What the player did with the forms is in `asked`.
struct Consent : game::Admob {
    Consent() {
        current = this;
        partners.isInitialized = true;
        partners.ShowFirstLayer = [this] { asked += "partners "; };
    }
    ~Consent() override {
        current = nullptr;
        partners = {};
    }

    game::CMPHandle& partners = game::CMPHandle::Instance();
    bool obtained = true;
    std::string asked;

    bool IsGDPRObtained() const override { return obtained; }
    void ResetGDPR() override { asked += "again "; }
};
