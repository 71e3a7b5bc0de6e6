#include <algorithm>
#include <iterator>

#include "game/online/feature_values.h"
#include "game/online/remote_config.h"
#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/services/cloud.h"

namespace game {

using platform::Cloud;

namespace {

// What holds where there are cloud services that say nothing about a value: parts of the game that need
// support stay closed until somebody opens them.
constexpr std::pair<std::string_view, std::string_view> remoteDefaults[] = {
    {"s6_adsltv_top10", "0.17602600206737407"},
    {"s6_adsltv_top20", "0.09487299859756604"},
    {"s6_adsltv_top30", "0.059575999417575076"},
    {"s6_adsltv_top40", "0.040391999355051666"},
    {"s6_adsltv_top50", "0.027491000364534557"},
    {FeatureValues::login, "0"},
    {FeatureValues::giftCodes, "0"},
    {FeatureValues::notifications, "0"},
    {FeatureValues::vibration, "0"},
    {FeatureValues::ratingQuestion, "0"},
};

}  // namespace

std::string RemoteConfig::textOf(std::string_view key, std::string_view defaultValue) {
    if (auto value = Cloud::shared().value(key)) return *std::move(value);
    const auto* own = std::ranges::find(remoteDefaults, key, [](const auto& row) { return row.first; });
    return std::string(own == std::end(remoteDefaults) ? defaultValue : own->second);
}

int64_t RemoteConfig::numberOf(std::string_view key, int64_t defaultValue) {
    const std::string text = textOf(key, "");
    if (text.empty()) return defaultValue;
    if (const auto value = platform::parseInt(text)) return *value;
    platform::logWarning("FireBaseRemoteConfigWarp ", key, " failed, return default value ", defaultValue,
                         ". It is no whole number: ", text);
    return defaultValue;
}

int RemoteConfig::newestVersion() { return int(numberOf(FeatureValues::versionCode, 0)); }

void RemoteConfig::fetch() {
    Cloud::shared().fetchValues([] {});
}

}  // namespace game
