#include "game/online/fire_base_ab_version.h"

#include <algorithm>
#include <iterator>
#include <string>
#include <utility>

#include "engine/core/game_config.h"
#include "game/online/fire_base_remote_config_warp.h"
#include "game/online/social_manager.h"
#include "platform/storage/settings.h"

namespace game {

namespace {

using AB = FireBaseABVersion;

// The others are 0.
constexpr std::pair<std::string_view, int> ownValues[] = {
    {AB::LEVEL, 1},
    {AB::FACEBOOK_SIGNIN, 1},
    {AB::GIFT_CODE, 1},
    {AB::LUCKY_SPIN, 1},
    {AB::LEVEL_FUUU, 2},
    {AB::SHOW_PINGJIA, 1},
    {AB::SHOW_INTERSTITIAL_AD, 3},
    {AB::SHOW_INTERSTITIAL_AD_TYPE, 2},
    {AB::SHOW_INTERSTITIAL_AD_VIDEO_RATE, 25},
    {AB::SHOW_INTERSTITIAL_AD_PAY_USER, 3},
    {AB::DOUBLE_COIN_AD, 1},
    {AB::CONSTRUCT, 1},
    {AB::CHARACTER_PIC, 1},
    {AB::BACKGROUND_PIC, 1},
    {AB::JEWELSHINE_EFFECT, 1},
    {AB::AB_VOLCANO, 1},
    {AB::AB_kING_CUP_RACE, 1},
    {AB::AB_GEM_VAULT, 1},
    {AB::ANY_PAY_OFF_AD, 1},
    {AB::AB_GAME_LEVEL_SAVE, 2},
    {AB::AB_SHOW_FAIL_PACK, 1},
    {AB::AB_MERGE_TWO, 1},
    {AB::AB_LOCAL_NOTIFICATION, 1},
    {AB::AB_Vibrate, 1},
};

int ownValue(std::string_view key) {
    const auto* own = std::ranges::find(ownValues, key, [](const auto& row) { return row.first; });
    return own == std::end(ownValues) ? 0 : own->second;
}

}  // namespace

int FireBaseABVersion::GetABValue(std::string_view key) {
    if (key == PRELUDE_PROP) return 1;  // the test is over, everybody has it
    const int own = ownValue(key);
    if (engine::GameConfig::Instance().isQA)
        return platform::Settings::shared().getInt("ABTest" + std::string(key), own);
    return SocialManager::Instance().available() ? int(FireBaseRemoteConfigWarp::GetConfigInt(key, own))
                                                 : own;
}

}  // namespace game
