// Values by which features are switched or varied for a part of the players. Every one has a key, and a value
// that holds unless somebody says otherwise.
#pragma once

#include <string_view>

namespace game {

class FeatureValues {
  public:
    static constexpr std::string_view jewelPictures = "s6_ab_jewelsprite";
    // 1: levels that have a second form are played in it.
    static constexpr std::string_view secondLevelForms = "s6_ab_level";
    // 0: the plain movement settings, else those with _b.
    static constexpr std::string_view jewelMovement = "s6_jewel_move";
    static constexpr std::string_view music = "s6_bgm";
    static constexpr std::string_view versionCode = "s6_version_code";
    static constexpr std::string_view boostersForVideos = "s6_videoad_for_item";
    static constexpr std::string_view dailyTasks = "s6_dailytask";
    static constexpr std::string_view winStreak = "s6_win_streak";
    static constexpr std::string_view earlySeason = "s6_ab_season_openlevel";
    static constexpr std::string_view login = "s6_facebook";
    static constexpr std::string_view giftCodes = "s6_gift_code";
    static constexpr std::string_view moreSpins = "s6_luck_spin";
    static constexpr std::string_view levelHelp = "s6_level_Fuuu";
    // 1: levels get easier after lost tries (game/flow/help_after_losses.h).
    static constexpr std::string_view levelProtection = "s6_level_protection";
    static constexpr std::string_view ratingQuestion = "s6_user_showpingjia";
    static constexpr std::string_view movesForVideo = "s6_watchAd_buy_five_moves";
    static constexpr std::string_view adsBetweenLevels = "s6_show_interstitial_ad";
    static constexpr std::string_view adKind = "s6_show_interstitial_ad_type";
    static constexpr std::string_view videoShare = "s6_show_interstitial_ad_video_rate";
    static constexpr std::string_view adsForPayers = "s6_show_interstitial_ad_pay_user";
    static constexpr std::string_view doubleCoinsForVideo = "s6_double_coin_ad";
    static constexpr std::string_view buildings = "s6_construct";
    static constexpr std::string_view character = "s6_ab_character";
    static constexpr std::string_view background = "s6_ab_background";
    static constexpr std::string_view idleShine = "s6_ab_jewelshineeffect";
    static constexpr std::string_view colorBombLook = "s6_ab_jewel3DModle";
    static constexpr std::string_view sounds = "s6_ab_playsound";
    static constexpr std::string_view volcano = "s6_ab_volcano";
    static constexpr std::string_view lessonFigure = "s6_ab_show_guide_character";
    static constexpr std::string_view topBarPicture = "s6_ab_header_top_pic";
    static constexpr std::string_view bannerInLevels = "s6_show_banner_level";
    static constexpr std::string_view kingCup = "s6_ab_king_cup_race";
    static constexpr std::string_view gemVault = "s6_ab_gem_vault";
    static constexpr std::string_view noAdsAfterPurchase = "s6_any_pay_off_ad";
    static constexpr std::string_view levelSaves = "s6_ab_game_level_save";
    static constexpr std::string_view packAfterLoss = "s6_ab_show_fail_pack";
    static constexpr std::string_view mergeGame = "s6_ab_merge_two";
    static constexpr std::string_view notifications = "s6_ab_local_notification";
    static constexpr std::string_view vibration = "s6_ab_vibrate";

    // What was set from outside, or else the game's own value; 0 for an unknown key. Builds for quality
    // assurance always have the game's own, which a stored setting changes: the key with "ABTest" before it.
    static int valueOf(std::string_view key);
};

}  // namespace game
