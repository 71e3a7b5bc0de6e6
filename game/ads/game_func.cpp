#include "game/ads/game_func.h"

#include <optional>

#include "engine/core/configure.h"
#include "engine/core/engine_config.h"
#include "engine/core/kw_game_data.h"
#include "engine/core/switch_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/live/switch_runtime_man.h"
#include "game/online/fire_base_ab_version.h"
#include "game/online/fire_base_warp.h"
#include "game/player/my_ad_rotator.h"
#include "game/player/rozoza_dori_data.h"
#include "platform/base/random.h"

namespace game::GameFunc {

using AB = FireBaseABVersion;

namespace {

constexpr int scoreForAd = 4;
int adScore = 0;  // of the levels since the last advertisement was due

// The tests with players decide who sees what.
enum ShowRule { always = 0, byScore = 1, inSeasonElseByScore = 2 };
enum PayerRule { payerByScore = 0, payerAlways = 1, payerVideoElseAsOthers = 2 };
enum FormatRule { better = 0, onlyNormal = 1, onlyVideo = 2 };

bool onlyVideos() { return AB::GetABValue(AB::SHOW_INTERSTITIAL_AD_TYPE) == onlyVideo; }

bool drawn() {
    return platform::Random::shared().range(0, 100) < AB::GetABValue(AB::SHOW_INTERSTITIAL_AD_VIDEO_RATE);
}

bool normalReady(int level) {
    return level >= engine::Engine::Instance().engineConfig.GetAdOpenLevel() &&
           MyAdRotator::current->IsInterstitialsLoaded();
}

bool videoReady(int level) {
    return level >= engine::Engine::Instance().engineConfig.GetInt("InterstitialVideoOpenLevel") &&
           MyAdRotator::current->IsInterstitialVideoLoaded();
}

interstitialsType videoIfDrawn(int level) {
    return videoReady(level) && drawn() ? interstitialsType::video : interstitialsType::none;
}

interstitialsType choose(int level) {
    const bool video = videoReady(level);
    if (RozozaDoriData::Instance().isRemoveAd())
        return video ? interstitialsType::video : interstitialsType::none;
    const bool normal = normalReady(level);
    switch (AB::GetABValue(AB::SHOW_INTERSTITIAL_AD_TYPE)) {
        case onlyVideo:
            return videoIfDrawn(level);
        case onlyNormal:
            return normal ? interstitialsType::normal : interstitialsType::none;
        case better: {
            if (!video) return normal ? interstitialsType::normal : interstitialsType::none;
            if (!normal) return interstitialsType::video;
            const int gain =
                MyAdRotator::current->InterstitialVideoValue() - MyAdRotator::current->InterstitialValue();
            return gain > 0 || (gain == 0 && drawn()) ? interstitialsType::video : interstitialsType::normal;
        }
        default:
            return interstitialsType::none;
    }
}

interstitialsType chooseByScore(int level, int step) {
    adScore += step;
    if (adScore < scoreForAd) return interstitialsType::none;
    adScore = 0;
    return choose(level);
}

// What players who have paid for something see; none where they are treated like all others.
std::optional<interstitialsType> chooseForPayer(int level, int step) {
    switch (AB::GetABValue(AB::SHOW_INTERSTITIAL_AD_PAY_USER)) {
        case payerByScore:
            return chooseByScore(level, step);
        case payerAlways:
            return choose(level);
        case payerVideoElseAsOthers:
            if (onlyVideos() && videoIfDrawn(level) == interstitialsType::video)
                return interstitialsType::video;
            return std::nullopt;
        default:
            return interstitialsType::none;
    }
}

interstitialsType chooseForAll(int level, int step) {
    switch (AB::GetABValue(AB::SHOW_INTERSTITIAL_AD)) {
        case always:
            return choose(level);
        case byScore:
            return chooseByScore(level, step);
        case inSeasonElseByScore: {
            const bool season = SwitchRuntimeMan::Instance().IsOpen(engine::GameEnum::switchType::season);
            return season ? choose(level) : chooseByScore(level, step);
        }
        default:
            return onlyVideos() ? videoIfDrawn(level) : interstitialsType::none;
    }
}

interstitialsType check(int step) {
    const int level = engine::VavaraZodadaData::Instance().openedLevel;
    if (!MyAdRotator::current || level <= engine::Engine::Instance().engineConfig.GetAdOpenLevel())
        return interstitialsType::none;
    const bool payer = platform::Settings::shared().getInt(FireBaseWarp::PAY_TIMES) > 0;
    if (const auto own = payer ? chooseForPayer(level, step) : std::nullopt) return *own;
    return chooseForAll(level, step);
}

}  // namespace

interstitialsType CheckInterstitialsWhenSuc() { return check(2); }
interstitialsType CheckInterstitialsWhenFailed() { return check(1); }
void ResetADScore() { adScore = 0; }

void ResetFailedCount() {
    engine::Configure& configure = engine::Configure::Instance();
    const bool highest = engine::KwGameData::CurrentLevel == engine::VavaraZodadaData::Instance().openedLevel;
    (highest ? configure.curMaxLevelFail : configure.OneLevelFailCur) = 0;
}

// The first failure of another level than before sets its count to 0.
void UpdateFailedCount() {
    engine::Configure& configure = engine::Configure::Instance();
    const int level = engine::KwGameData::CurrentLevel;
    const bool highest = level == engine::VavaraZodadaData::Instance().openedLevel;
    auto& count = highest ? configure.curMaxLevelFail : configure.OneLevelFailCur;
    auto& id = highest ? configure.maxLevelFailId : configure.OneLevelFailId;
    const bool another = id != 0 && id != level;
    count = another ? 0 : count + 1;
    id = level;
}

}  // namespace game::GameFunc
