#include "game/online/ads_revenue.h"

#include "engine/core/stored_value.h"
#include "game/online/remote_config.h"
#include "game/online/statistics.h"
#include "platform/base/clock.h"
#include "platform/base/text.h"

namespace game::AdsRevenue {

using engine::Stored;

namespace {

constexpr float leastReport = 0.01f;

struct Threshold {
    std::string_view key;  // of the amount, a value from outside
    std::string_view event;
    std::string_view sent;  // stored: 1 when today's event is out
};
constexpr Threshold thresholds[] = {
    {"s6_adsltv_top50", "s6_adsltv_top50_oneday", "AdsLTV_Top50_OneDay"},
    {"s6_adsltv_top40", "s6_adsltv_top40_oneday", "AdsLTV_Top40_OneDay"},
    {"s6_adsltv_top30", "s6_adsltv_top30_oneday", "AdsLTV_Top30_OneDay"},
    {"s6_adsltv_top20", "s6_adsltv_top20_oneday", "AdsLTV_Top20_OneDay"},
    {"s6_adsltv_top10", "s6_adsltv_top10_oneday", "AdsLTV_Top10_OneDay"},
};

Stored<float> total{"float_ad_revenue_total"};  // not yet reported
Stored<float> oneDayTotalValue{"float_ad_revenue_oneday"};
Stored<std::string> anotherDay{"string_another_day_date"};

void beginDay() {
    const std::string today = platform::Clock::shared().local().date().text();
    if (anotherDay.get() == today) return;
    anotherDay = today;
    oneDayTotalValue = 0;
    for (const Threshold& row : thresholds) platform::Settings::shared().remove(row.sent);
}

}  // namespace

void countAd(double value, std::string_view currency, std::string_view precision, std::string_view adNetwork,
             int level) {
    const std::string levelText = Statistics::padded(std::to_string(level));
    Statistics::reportAdRevenue(value, currency, precision, adNetwork, levelText);
    countRevenue(value, currency, levelText);
}

void countRevenue(double value, std::string_view currency, std::string_view level) {
    total += float(value);
    if (total >= leastReport) {
        Statistics::reportAdRevenueSum("s6_total_ads_revenue_001", total, currency, level);
        total = 0;
    }
    beginDay();
    oneDayTotalValue += float(value);
    platform::Settings& settings = platform::Settings::shared();
    for (const Threshold& row : thresholds) {
        const auto amount = platform::parseNumber(RemoteConfig::textOf(row.key, "1"));
        if (!amount || oneDayTotalValue <= *amount || settings.getInt(row.sent) == 1) continue;
        settings.setInt(row.sent, 1);
        Statistics::reportAdRevenueSum(row.event, *amount, currency, level);
    }
}

}  // namespace game::AdsRevenue
