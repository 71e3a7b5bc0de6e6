#include "game/online/fire_base_warp.h"

#include <deque>

#include "engine/core/vavara_zodada_data.h"
#include "game/online/ads_revenue.h"
#include "game/online/kw_account.h"
#include "game/online/social_manager.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/services/device.h"

namespace game::FireBaseWarp {

using platform::Cloud;

namespace {

struct Event {
    std::string name;
    Parameters parameters;
};
// Until there are services; the last of them, as there may never be any.
std::deque<Event> eventCache;
constexpr size_t mostEvents = 500;

std::string padded(int number) { return FireBaseWarp::padded(std::to_string(number)); }

// Under the names that the services know for amounts of money.
Parameters amount(double value, std::string_view currency) {
    return {{"value", value}, {"currency", std::string(currency)}};
}

void append(Parameters& parameters, std::initializer_list<std::pair<const char*, std::string_view>> texts) {
    for (const auto& [name, text] : texts) parameters.emplace_back(name, std::string(text));
}

}  // namespace

std::string padded(std::string_view text) {
    std::string result(text);
    if (result.size() < 5) result.insert(0, 5 - result.size(), '0');
    return result;
}

void LogEvent(std::string_view eventName, Parameters parameters) {
    // What went wrong is told at once, whoever listens.
    if (SocialManager::Instance().available() || eventName == EXCEPTION)
        Cloud::shared().logEvent(eventName, parameters);
    else
        eventCache.push_back({std::string(eventName), std::move(parameters)});
    if (eventCache.size() > mostEvents) eventCache.pop_front();
}

void SendCacheEvent() {
    const std::deque<Event> events = std::exchange(eventCache, {});
    for (const Event& event : events) LogEvent(event.name, event.parameters);
    platform::logInfo("Send ", events.size(), " events in cache.");
}

void FireBaseLogEvent(std::string_view event, int id, int customvalue) {
    FireBaseLogEvent_string(event, id, std::to_string(customvalue));
}

void FireBaseLogEvent_string(std::string_view event, int id, std::string_view customvalue) {
    LogEvent(event, {{"id", padded(id)}, {"customvalue", padded(customvalue)}});
}

void FireBaseLevelLogEvent(std::string_view event, int level, std::string_view step) {
    if (level <= 50) FireBaseLogEvent_string(event, level, step);
}

void LevelOperation(int level, std::string_view step) {
    FireBaseLevelLogEvent(LEVEL_ACTION_OPERATION, level, step);
}

void GameLogEvent(int id, int level) { LogEvent(ACTION_MARK, {{"id", padded(id)}, {"lv", padded(level)}}); }

void CollectMissileLogEvent(std::string_view key, int level) { LogEvent(key, {{"id", padded(level)}}); }

void ExceptionLogEvent(int id, std::string_view err) {
    LogEvent(EXCEPTION, {{"id", int64_t(id)}, {"exp", std::string(err)}});
}

void TowerExceptionLogEvent(int floorIndex, int floorCount) {
    LogEvent(TOWER_EXCEPTION, {{"floorIndex", int64_t(floorIndex)}, {"floorCount", int64_t(floorCount)}});
}

void CommentEvent(int action, std::string_view star, std::string_view reason) {
    LogEvent(ACTION_COMMENT,
             {{"star", int64_t(action)}, {"star", std::string(star)}, {"reason", std::string(reason)}});
}

void LoginServerAccessEvent(bool canAccess) {
    LogEvent(LOGIN_SERVER_ACCESS, {{"canAccess", canAccess ? "True" : "False"}});
}

void PayLogEvent(std::string_view orderId, std::string_view itemId, std::string_view money, int level) {
    const std::optional<double> value = platform::parseNumber(money);
    if (!value) return platform::logError("A payment of \"", money, "\" can't be counted");
    Parameters parameters = amount(*value, "USD");
    append(parameters, {{"precisionType", "0"},
                        {"adNetwork", "googlepay"},
                        {"orderId", orderId},
                        {"itemId", itemId},
                        {"money", money},
                        {"Level", padded(level)},
                        {"deviceid", platform::Device::shared().uniqueId()},
                        {"userid", std::to_string(Kw_Account::Instance().guestID)}});
    LogEvent(PAY, std::move(parameters));
    // The store's own numbers; test purchases have others.
    if (orderId.find("GPA") != orderId.npos)
        AdsRevenue::AddAdRevenue(*value, "USD",
                                 padded(std::to_string(engine::VavaraZodadaData::Instance().openedLevel)));
}

void RevenueShopLogEvent(double value, std::string_view level) {
    Parameters parameters = amount(value, "USD");
    append(parameters, {{"precisionType", "0"}, {"adNetwork", "googlepay"}, {"Level", level}});
    Cloud::shared().logEvent(REVENUE_SHOP, parameters);
}

void RevenueAdLogEvent(double value, std::string_view currency, std::string_view precisionType,
                       std::string_view adNetwork, std::string_view level) {
    Parameters parameters = amount(value, currency);
    append(parameters, {{"precisionType", precisionType}, {"adNetwork", adNetwork}, {"Level", level}});
    Cloud::shared().logEvent(REVENUE_AD, parameters);
}

void RevenueAdStatisticsLogEvent(std::string_view event, double value, std::string_view currency,
                                 std::string_view level) {
    Parameters parameters = amount(value, currency);
    append(parameters, {{"Level", level}});
    Cloud::shared().logEvent(event, parameters);
}

}  // namespace game::FireBaseWarp
