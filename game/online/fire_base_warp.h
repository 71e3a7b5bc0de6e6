// Statistics of what players do, for the cloud's analytics. Events wait until it is known that there are
// cloud services. Numbers are sent as texts of at least five digits: level 7 is "00007".
#pragma once

#include <string_view>

#include "platform/services/cloud.h"

namespace game::FireBaseWarp {

inline constexpr std::string_view ACTION_COMMENT = "s6_action_comment";
inline constexpr std::string_view ACTION_MARK = "s6_action_mark";
inline constexpr std::string_view REVENUE_AD = "s6_revenue_ad";
inline constexpr std::string_view REVENUE_SHOP = "s6_revenue_shop";
inline constexpr std::string_view PAY = "s6_pay_info";
inline constexpr std::string_view ACTIVITY_FORTUNEWHEEL = "s6_activity_fortunewheel";
inline constexpr std::string_view ACTIVITY_DAILYREWARDS = "s6_activity_dailyrewards";
inline constexpr std::string_view ACTIVITY_MOONCONTEST = "s6_activity_mooncontest";
inline constexpr std::string_view ACTIVITY_STARAWARD = "s6_activity_staraward";
inline constexpr std::string_view ACTIVITY_DAILYTASK = "s6_activity_dailytask";
inline constexpr std::string_view ACTIVITY_DAILYTASK_AD = "s6_dailytask_ad";
inline constexpr std::string_view LEVEL_ACTION_NOOB = "s6_level_action_noob";
inline constexpr std::string_view LEVEL_ACTION_OPERATION = "s6_level_action_operation";
inline constexpr std::string_view LEVEL_ACTION_GUIDE = "s6_level_action_guide";
inline constexpr std::string_view FIRST_OPEN = "s6_first_open";
inline constexpr std::string_view UPDATE_AWARD = "s6_update_award";
inline constexpr std::string_view EXCEPTION = "s6_exception";
inline constexpr std::string_view RED_JEWEL_COLLECT_AWARDLEVEL = "s6_red_jewel_collect_award_level";
inline constexpr std::string_view MAKE_MISSILE_AWARDLEVEL = "s6_make_missile_award_level";
inline constexpr std::string_view TOWER_EXCEPTION = "s6_tower_excpetion";
inline constexpr std::string_view LEVEL_ERROR_JEWEL_OVERLAP = "s6_level_overlap";
inline constexpr std::string_view LEVEL_ERROR_JEWEL_NOTMATCH = "s6_level_notmatch";
inline constexpr std::string_view AD_TIMEOUT = "s6_ad_timeout";
inline constexpr std::string_view THIRD_PART_LOGIN = "s6_third_part_login";
inline constexpr std::string_view LOGIN_SERVER_ACCESS = "s6_login_server_access";
inline constexpr std::string_view VolcanActivity = "s6_volcan_activity";

// Stored settings: how often the player has bought something for money, and for how much together.
inline constexpr std::string_view PAY_TIMES = "s6_pay_times";
inline constexpr std::string_view PAY_AMOUNT = "s6_pay_amount";

using Parameters = platform::Cloud::Parameters;
std::string padded(std::string_view text);  // "7" to "00007"
void LogEvent(std::string_view eventName, Parameters parameters = {});
// The events that waited, once the services are there.
void SendCacheEvent();

void FireBaseLogEvent(std::string_view event, int id, int customvalue);
void FireBaseLogEvent_string(std::string_view event, int id, std::string_view customvalue);
// Steps of a level, up to level 50.
void FireBaseLevelLogEvent(std::string_view event, int level, std::string_view step);
void LevelOperation(int level, std::string_view step);
void GameLogEvent(int id, int level);
void CollectMissileLogEvent(std::string_view key, int level);
void ExceptionLogEvent(int id, std::string_view err);
void TowerExceptionLogEvent(int floorIndex, int floorCount);
void CommentEvent(int action, std::string_view star, std::string_view reason);
void LoginServerAccessEvent(bool canAccess);

// Purchases and paid advertisements. `money` is a number as the store writes it.
void PayLogEvent(std::string_view orderId, std::string_view itemId, std::string_view money, int level);
void RevenueShopLogEvent(double value, std::string_view level);
void RevenueAdLogEvent(double value, std::string_view currency, std::string_view precisionType,
                       std::string_view adNetwork, std::string_view level);
// Sums of advertisements, under names of their own.
void RevenueAdStatisticsLogEvent(std::string_view event, double value, std::string_view currency,
                                 std::string_view level);

}  // namespace game::FireBaseWarp
