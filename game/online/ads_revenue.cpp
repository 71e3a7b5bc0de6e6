#include "game/online/ads_revenue.h"

#include "engine/core/stored_value.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/online/fire_base_remote_config_warp.h"
#include "game/online/fire_base_warp.h"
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

void AddAdsRevenue(double value, std::string_view currency, std::string_view precision,
                   std::string_view adNetwork) {
    const std::string level =
        FireBaseWarp::padded(std::to_string(engine::VavaraZodadaData::Instance().openedLevel));
    FireBaseWarp::RevenueAdLogEvent(value, currency, precision, adNetwork, level);
    AddAdRevenue(value, currency, level);
}

void AddAdRevenue(double value, std::string_view currency, std::string_view level) {
    total += float(value);
    if (total >= leastReport) {
        FireBaseWarp::RevenueAdStatisticsLogEvent("s6_total_ads_revenue_001", total, currency, level);
        total = 0;
    }
    beginDay();
    oneDayTotalValue += float(value);
    platform::Settings& settings = platform::Settings::shared();
    for (const Threshold& row : thresholds) {
        const auto amount = platform::parseNumber(FireBaseRemoteConfigWarp::GetConfigString(row.key, "1"));
        if (!amount || oneDayTotalValue <= *amount || settings.getInt(row.sent) == 1) continue;
        settings.setInt(row.sent, 1);
        FireBaseWarp::RevenueAdStatisticsLogEvent(row.event, *amount, currency, level);
    }
}

}  // namespace game::AdsRevenue
