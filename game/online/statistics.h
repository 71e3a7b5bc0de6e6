// Statistics of what players do, for the cloud's analytics. Events wait until it is known that there are
// cloud services. Numbers are sent as texts of at least five digits: level 7 is "00007".
#pragma once

#include <string_view>

#include "platform/services/cloud.h"

namespace game::Statistics {

inline constexpr std::string_view actionComment = "s6_action_comment";
inline constexpr std::string_view actionMark = "s6_action_mark";
inline constexpr std::string_view revenueAd = "s6_revenue_ad";
inline constexpr std::string_view revenueShop = "s6_revenue_shop";
inline constexpr std::string_view pay = "s6_pay_info";
inline constexpr std::string_view activityLuckySpin = "s6_activity_fortunewheel";
inline constexpr std::string_view activityDailyRewards = "s6_activity_dailyrewards";
inline constexpr std::string_view activityMoonContest = "s6_activity_mooncontest";
inline constexpr std::string_view activityStarAward = "s6_activity_staraward";
inline constexpr std::string_view activityDailyTask = "s6_activity_dailytask";
inline constexpr std::string_view activityDailyTaskAd = "s6_dailytask_ad";
inline constexpr std::string_view levelActionOperation = "s6_level_action_operation";
inline constexpr std::string_view levelActionGuide = "s6_level_action_guide";
inline constexpr std::string_view firstOpen = "s6_first_open";
inline constexpr std::string_view updateAward = "s6_update_award";
inline constexpr std::string_view exception = "s6_exception";
inline constexpr std::string_view towerException = "s6_tower_excpetion";
inline constexpr std::string_view levelErrorJewelOverlap = "s6_level_overlap";
inline constexpr std::string_view levelErrorJewelNotMatch = "s6_level_notmatch";
inline constexpr std::string_view adTimeout = "s6_ad_timeout";
inline constexpr std::string_view loginServerAccess = "s6_login_server_access";
inline constexpr std::string_view volcanoActivity = "s6_volcan_activity";

// Stored settings: how often the player has bought something for money, and for how much together.
inline constexpr std::string_view payTimes = "s6_pay_times";
inline constexpr std::string_view payAmount = "s6_pay_amount";

// What the player has answered when he was asked about his data. The services hear it at once, and again at
// each start.
void setConsent(bool given);
void repeatConsent();

using Parameters = platform::Cloud::Parameters;
std::string padded(std::string_view text);  // "7" to "00007"
void reportEvent(std::string_view eventName, Parameters parameters);
void reportEvent(std::string_view eventName);
// The events that waited, once the services are there.
void sendWaitingEvents();

void reportEvent(std::string_view event, int id, int customValue);
void reportEvent(std::string_view event, int id, std::string_view customValue);
// Steps of a level, up to level 50.
void reportEarlyLevelEvent(std::string_view event, int level, std::string_view step);
void reportLevelStep(int level, std::string_view step);
void reportMark(int id, int level);
void reportMission(std::string_view key, int level);
void reportError(int id, std::string_view err);
void reportTowerError(int floorIndex, int floorCount);
void reportRating(int action, std::string_view star, std::string_view reason);
void reportServerAccess(bool canAccess);

// Purchases and paid advertisements. `money` is a number as the store writes it.
void reportPayment(std::string_view orderId, std::string_view itemId, std::string_view money, int level);
void reportShopRevenue(double value, std::string_view level);
void reportAdRevenue(double value, std::string_view currency, std::string_view precisionType,
                     std::string_view adNetwork, std::string_view level);
// Sums of advertisements, under names of their own.
void reportAdRevenueSum(std::string_view event, double value, std::string_view currency,
                        std::string_view level);

}  // namespace game::Statistics
