#include "game/online/fire_base_ab_version.h"

namespace game {

FireBaseABVersion::Values& FireBaseABVersion::defaults() {
    static Values values = {
        {FACEBOOK_SIGNIN, 1},
        {GIFT_CODE, 1},
        {LEVEL_FUUU, 2},
        {SHOW_PINGJIA, 1},
        {SHOW_INTERSTITIAL_AD, 3},
        {SHOW_INTERSTITIAL_AD_TYPE, 2},
        {SHOW_INTERSTITIAL_AD_VIDEO_RATE, 25},
        {SHOW_INTERSTITIAL_AD_PAY_USER, 3},
        {DOUBLE_COIN_AD, 1},
        {CHARACTER_PIC, 1},
        {BACKGROUND_PIC, 1},
        {JEWELSHINE_EFFECT, 1},
        {AB_VOLCANO, 1},
        {AB_kING_CUP_RACE, 1},
        {AB_GEM_VAULT, 1},
        {ANY_PAY_OFF_AD, 1},
        {AB_GAME_LEVEL_SAVE, 2},
        {AB_MERGE_TWO, 1},
        {AB_LOCAL_NOTIFICATION, 1},
        {AB_Vibrate, 1},
    };
    return values;
}

int FireBaseABVersion::GetABValue(std::string_view key) {
    if (key == PRELUDE_PROP) return 1;  // the test is over, everybody has it
    const auto value = defaults().find(key);
    return value == defaults().end() ? 0 : value->second;
}

}  // namespace game
