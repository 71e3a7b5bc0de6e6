// Values by which features are switched or varied for a part of the players. Every one has a key, and a value
// that holds unless somebody says otherwise.
#pragma once

#include <string_view>

namespace game {

class FireBaseABVersion {
  public:
    static constexpr std::string_view JEWEL_PICTURE = "s6_ab_jewelsprite";
    // 1: levels that have a second form are played in it.
    static constexpr std::string_view LEVEL = "s6_ab_level";
    // 0: the plain movement settings, else those with _b.
    static constexpr std::string_view JEWEL_MOVE = "s6_jewel_move";
    static constexpr std::string_view BGM = "s6_bgm";
    static constexpr std::string_view VERSION_CODE = "s6_version_code";
    static constexpr std::string_view VIDEOAD_FOR_ITEM = "s6_videoad_for_item";
    static constexpr std::string_view DAILY_TASK = "s6_dailytask";
    static constexpr std::string_view PRELUDE_PROP = "s6_prelude_prop";
    static constexpr std::string_view WIN_STREAK = "s6_win_streak";
    static constexpr std::string_view SEASON_OPENLEVEL = "s6_ab_season_openlevel";
    static constexpr std::string_view FACEBOOK_SIGNIN = "s6_facebook";
    static constexpr std::string_view GIFT_CODE = "s6_gift_code";
    static constexpr std::string_view LUCKY_SPIN = "s6_luck_spin";
    static constexpr std::string_view LEVEL_FUUU = "s6_level_Fuuu";
    // 1: levels get easier after lost tries (engine/level/level_protection.h).
    static constexpr std::string_view LEVEL_PROTECTION = "s6_level_protection";
    static constexpr std::string_view SHOW_PINGJIA = "s6_user_showpingjia";
    static constexpr std::string_view WATCHAD_BUY_FIVE_MOVES = "s6_watchAd_buy_five_moves";
    static constexpr std::string_view SHOW_INTERSTITIAL_AD = "s6_show_interstitial_ad";
    static constexpr std::string_view SHOW_INTERSTITIAL_AD_TYPE = "s6_show_interstitial_ad_type";
    static constexpr std::string_view SHOW_INTERSTITIAL_AD_VIDEO_RATE = "s6_show_interstitial_ad_video_rate";
    static constexpr std::string_view SHOW_INTERSTITIAL_AD_PAY_USER = "s6_show_interstitial_ad_pay_user";
    static constexpr std::string_view DOUBLE_COIN_AD = "s6_double_coin_ad";
    static constexpr std::string_view CONSTRUCT = "s6_construct";
    static constexpr std::string_view CHARACTER_PIC = "s6_ab_character";
    static constexpr std::string_view BACKGROUND_PIC = "s6_ab_background";
    static constexpr std::string_view JEWELSHINE_EFFECT = "s6_ab_jewelshineeffect";
    static constexpr std::string_view JEWEL_3DMODLE = "s6_ab_jewel3DModle";
    static constexpr std::string_view PLAY_SOUND = "s6_ab_playsound";
    static constexpr std::string_view AB_VOLCANO = "s6_ab_volcano";
    static constexpr std::string_view SHOW_GUIDE_CHARACTER = "s6_ab_show_guide_character";
    static constexpr std::string_view HEADER_TOP_PIC = "s6_ab_header_top_pic";
    static constexpr std::string_view AB_SHOW_BANNER_LEVEL = "s6_show_banner_level";
    static constexpr std::string_view AB_kING_CUP_RACE = "s6_ab_king_cup_race";
    static constexpr std::string_view AB_GEM_VAULT = "s6_ab_gem_vault";
    static constexpr std::string_view ANY_PAY_OFF_AD = "s6_any_pay_off_ad";
    static constexpr std::string_view AB_GAME_LEVEL_SAVE = "s6_ab_game_level_save";
    static constexpr std::string_view AB_SHOW_FAIL_PACK = "s6_ab_show_fail_pack";
    static constexpr std::string_view AB_MERGE_TWO = "s6_ab_merge_two";
    static constexpr std::string_view AB_LOCAL_NOTIFICATION = "s6_ab_local_notification";
    static constexpr std::string_view AB_Vibrate = "s6_ab_vibrate";

    // What was set from outside, or else the game's own value; 0 for an unknown key. Builds for quality
    // assurance always have the game's own, which a stored setting changes: the key with "ABTest" before it.
    static int GetABValue(std::string_view key);
};

}  // namespace game
