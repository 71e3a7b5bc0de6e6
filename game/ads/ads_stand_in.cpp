// Advertisements for developers: grey sheets over the game that say what they stand for. In a window buttons
// end them; in scripts they end by themselves, after their time.
#ifdef JEWELS_QA

#include <map>

#include "game/ads/ad_network.h"
#include "game/ads/ad_rotator.h"
#include "game/hud/header.h"
#include "platform/app/application.h"
#include "platform/drawing/screen.h"
#include "platform/scene/world.h"
#include "platform/services/stand_in.h"
#include "platform/ui/developer_panels.h"

namespace game {

namespace {

using platform::StandInAnswer;

constexpr double secondsOf[] = {0, 3, 8, 8};
constexpr std::string_view nameOf[] = {"Banner", "Interstitial", "Video", "Video between levels"};

class AdsStandIn : public AdNetwork {
  public:
    AdsStandIn() {
        current = this;
        platform::DeveloperPanel::setCover([this] { draw(); });
    }
    ~AdsStandIn() override {
        current = nullptr;
        platform::DeveloperPanel::setCover(nullptr);
    }

    void start(std::function<void(bool)> done) override { control_.reply(std::move(done)); }

    void load(int ad, AdFormat format, int) override {
        formats_[ad] = format;
        if (control_.answer == StandInAnswer::hang) return;
        const bool fails = control_.answer == StandInAnswer::fail;
        control_.later(0, [this, ad, fails] { tell(ad, fails ? AdReport::loadFailed : AdReport::loaded); });
    }

    void show(int ad) override {
        if (formats_[ad] == AdFormat::banner) {
            banner_ = ad;
            return;
        }
        if (control_.answer == StandInAnswer::fail)
            return control_.later(0, [this, ad] { tell(ad, AdReport::showFailed); });
        control_.reply([this, ad](bool) { open(ad); });
    }
    void hide(int ad) override {
        if (banner_ == ad) banner_ = 0;
    }
    void setMuted(bool) override {}

    AdConsent consent() const override { return consent_; }
    void askConsent(bool again, std::function<void(bool)> done) override {
        if (again) consent_ = AdConsent::obtained;
        control_.reply([done = std::move(done)](bool ok) { done(ok); });
    }
    void passOnConsent(bool) override {}

  private:
    void tell(int ad, AdReport what) {
        const AdMoney money{.value = 0.01, .currency = "USD", .precision = "1", .adNetwork = "stand-in"};
        if (report) report(ad, what, money);
    }

    void open(int ad) {
        shown_ = ad;
        tell(ad, AdReport::opened);
        tell(ad, AdReport::paid);
        const bool byHand =
            platform::Application::shared().window() && !platform::Application::shared().drive;
        if (!byHand) control_.later(secondsOf[size_t(formats_[ad])], [this, ad] { close(ad, true); });
    }
    void close(int ad, bool watched) {
        if (shown_ == ad) shown_ = 0;
        if (watched && formats_[ad] != AdFormat::interstitial) tell(ad, AdReport::rewarded);
        tell(ad, AdReport::closed);
    }

    void draw() {
        const ImVec2 screen = ImGui::GetIO().DisplaySize;
        if (banner_ && !shown_) {
            const platform::Screen& shape = platform::Screen::shared();
            const float height = GetDownPosY(shape.height() / shape.width()) / shape.width() * screen.x;
            sheet({0, screen.y - height}, {screen.x, height});
            ImGui::TextUnformatted("Banner");
            ImGui::End();
        }
        if (!shown_) return;
        sheet({0, 0}, screen);
        const AdFormat format = formats_[shown_];
        ImGui::TextUnformatted(nameOf[size_t(format)].data());
        const int ad = shown_;
        const ImVec2 button{screen.x * 0.8f, screen.y * 0.1f};
        const bool pays = format != AdFormat::interstitial;
        if (pays && ImGui::Button("Watched to the end", button)) close(ad, true);
        if (ImGui::Button("Close", button)) close(ad, false);
        ImGui::End();
    }
    static void sheet(ImVec2 place, ImVec2 size) {
        ImGui::SetNextWindowPos(place);
        ImGui::SetNextWindowSize(size);
        ImGui::SetNextWindowBgAlpha(1);
        ImGui::SetNextWindowFocus();
        ImGui::Begin(
            "Advertisement", nullptr,
            ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoMove | ImGuiWindowFlags_NoSavedSettings);
    }

    std::map<int, AdFormat> formats_;  // by number
    int shown_ = 0, banner_ = 0;
    AdConsent consent_ = AdConsent::notRequired;
    platform::StandInControl control_{"ads"};
};

const platform::OptionalStandIn ads("ads", [](bool on) {
    static auto& ads = *new std::unique_ptr<AdsStandIn>;  // outlives the panels that show it
    if (auto* rotator = platform::findComponent<AdRotator>()) destroyNow(&rotator->object());
    ads.reset();
    if (on) ads = std::make_unique<AdsStandIn>();
});

}  // namespace

}  // namespace game

#endif
