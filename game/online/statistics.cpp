/*
 * Builds named parameter lists for analytics events and passes them to the cloud. The wrappers for
 * levels, marks, missions, errors and payments end in reportEvent, which sends an event if the
 * services are available and otherwise puts it in eventCache; sendWaitingEvents later runs the
 * cached ones through the same function. Revenue from the shop and from advertisements goes to the
 * cloud directly and is never cached. The player's consent is kept in a stored value, apart from
 * the events, and repeated from there.
 */
#include "game/online/statistics.h"

#include <deque>

#include "engine/core/stored_value.h"
#include "game/online/ads_revenue.h"
#include "game/online/cloud_services.h"
#include "game/online/player_account.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/services/device.h"

namespace game::Statistics {

using platform::Cloud;

namespace {

struct Event {
    std::string name;
    Parameters parameters;
};
// Until there are services; the last of them, as there may never be any.
std::deque<Event> eventCache;
constexpr size_t mostEvents = 500;

// Differs from both answers, 0 and 1, so that a player who wasn't asked yet isn't taken for one
// who refused.
constexpr int unanswered = -1;
engine::Stored<int> consent{"statistics_consent", unanswered};

// The qualified name is needed: inside this namespace a plain padded would find only this
// function, which takes no text.
std::string padded(int number) { return Statistics::padded(std::to_string(number)); }

// Under the names that the services know for amounts of money.
Parameters amount(double value, std::string_view currency) {
    return {{"value", value}, {"currency", std::string(currency)}};
}

void append(Parameters& parameters, std::initializer_list<std::pair<const char*, std::string_view>> texts) {
    // The texts are copied here, so callers may pass views of temporaries such as padded(level).
    for (const auto& [name, text] : texts) parameters.emplace_back(name, std::string(text));
}

}  // namespace

void setConsent(bool given) {
    // Stored first, because repeatConsent reads the answer from there.
    consent = given;
    repeatConsent();
}

void repeatConsent() {
    if (consent != unanswered) Cloud::shared().setConsent(consent == 1, consent == 1);
}

std::string padded(std::string_view text) {
    std::string result(text);
    // Longer texts stay whole: "123456" is neither cut nor padded.
    if (result.size() < 5) result.insert(0, 5 - result.size(), '0');
    return result;
}

void reportEvent(std::string_view eventName, Parameters parameters) {
    // What went wrong is told at once, whoever listens.
    if (CloudServices::instance().available() || eventName == exception)
        Cloud::shared().logEvent(eventName, parameters);
    else
        eventCache.push_back({std::string(eventName), std::move(parameters)});
    // The 501st event pushes out the first, so the newest 500 remain.
    if (eventCache.size() > mostEvents) eventCache.pop_front();
}

void reportEvent(std::string_view eventName) { reportEvent(eventName, Parameters()); }

void sendWaitingEvents() {
    // Emptied before the loop, because reportEvent puts events back into eventCache while the
    // services are still unavailable; they return in their old order.
    const std::deque<Event> events = std::exchange(eventCache, {});
    for (const Event& event : events) reportEvent(event.name, event.parameters);
    platform::logInfo("Send ", events.size(), " events in cache.");
}

void reportEvent(std::string_view event, int id, int customValue) {
    reportEvent(event, id, std::to_string(customValue));
}

void reportEvent(std::string_view event, int id, std::string_view customValue) {
    reportEvent(event, {{"id", padded(id)}, {"customvalue", padded(customValue)}});
}

void reportEarlyLevelEvent(std::string_view event, int level, std::string_view step) {
    // Level 50 is still reported, level 51 is not.
    if (level <= 50) reportEvent(event, level, step);
}

void reportLevelStep(int level, std::string_view step) {
    reportEarlyLevelEvent(levelActionOperation, level, step);
}

void reportMark(int id, int level) { reportEvent(actionMark, {{"id", padded(id)}, {"lv", padded(level)}}); }

// The key is the event's own name here, and the level goes under "id".
void reportMission(std::string_view key, int level) { reportEvent(key, {{"id", padded(level)}}); }

void reportError(int id, std::string_view err) {
    // The number goes as an integer, unlike the padded ids, and the event never waits in the
    // cache.
    reportEvent(exception, {{"id", int64_t(id)}, {"exp", std::string(err)}});
}

void reportTowerError(int floorIndex, int floorCount) {
    reportEvent(towerException, {{"floorIndex", int64_t(floorIndex)}, {"floorCount", int64_t(floorCount)}});
}

void reportRating(int action, std::string_view star, std::string_view reason) {
    reportEvent(actionComment,
                {{"star", int64_t(action)}, {"star", std::string(star)}, {"reason", std::string(reason)}});
}

void reportServerAccess(bool canAccess) {
    reportEvent(loginServerAccess, {{"canAccess", canAccess ? "True" : "False"}});
}

void reportPayment(std::string_view orderId, std::string_view itemId, std::string_view money, int level) {
    const std::optional<double> value = platform::parseNumber(money);
    // Without a readable amount neither the event nor the revenue is counted.
    if (!value) return platform::logError("A payment of \"", money, "\" can't be counted");
    Parameters parameters = amount(*value, "USD");
    append(parameters, {{"precisionType", "0"},
                        {"adNetwork", "googlepay"},
                        {"orderId", orderId},
                        {"itemId", itemId},
                        {"money", money},
                        {"Level", padded(level)},
                        {"deviceid", platform::Device::shared().uniqueId()},
                        {"userid", std::to_string(PlayerAccount::instance().guestID)}});
    reportEvent(pay, std::move(parameters));
    // The store's own numbers; test purchases have others.
    if (orderId.find("GPA") != orderId.npos) AdsRevenue::countRevenue(*value, "USD", padded(level));
}

void reportShopRevenue(double value, std::string_view level) {
    Parameters parameters = amount(value, "USD");
    append(parameters, {{"precisionType", "0"}, {"adNetwork", "googlepay"}, {"Level", level}});
    Cloud::shared().logEvent(revenueShop, parameters);
}

void reportAdRevenue(double value, std::string_view currency, std::string_view precisionType,
                     std::string_view adNetwork, std::string_view level) {
    Parameters parameters = amount(value, currency);
    append(parameters, {{"precisionType", precisionType}, {"adNetwork", adNetwork}, {"Level", level}});
    Cloud::shared().logEvent(revenueAd, parameters);
}

void reportAdRevenueSum(std::string_view event, double value, std::string_view currency,
                        std::string_view level) {
    Parameters parameters = amount(value, currency);
    append(parameters, {{"Level", level}});
    Cloud::shared().logEvent(event, parameters);
}

}  // namespace game::Statistics
