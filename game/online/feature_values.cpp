#include "game/online/feature_values.h"

#include <algorithm>
#include <iterator>
#include <string>
#include <utility>

#include "engine/core/game_config.h"
#include "game/online/cloud_services.h"
#include "game/online/remote_config.h"
#include "platform/storage/settings.h"

namespace game {

namespace {

using AB = FeatureValues;

// The others are 0.
constexpr std::pair<std::string_view, int> ownValues[] = {
    {AB::secondLevelForms, 1}, {AB::login, 1},          {AB::giftCodes, 1},           {AB::moreSpins, 1},
    {AB::levelHelp, 2},        {AB::ratingQuestion, 1}, {AB::adsBetweenLevels, 3},    {AB::adKind, 2},
    {AB::videoShare, 25},      {AB::adsForPayers, 3},   {AB::doubleCoinsForVideo, 1}, {AB::buildings, 1},
    {AB::character, 1},        {AB::background, 1},     {AB::idleShine, 1},           {AB::volcano, 1},
    {AB::kingCup, 1},          {AB::gemVault, 1},       {AB::noAdsAfterPurchase, 1},  {AB::levelSaves, 2},
    {AB::packAfterLoss, 1},    {AB::mergeGame, 1},      {AB::notifications, 1},       {AB::vibration, 1},
};

int ownValue(std::string_view key) {
    const auto* own = std::ranges::find(ownValues, key, [](const auto& row) { return row.first; });
    return own == std::end(ownValues) ? 0 : own->second;
}

}  // namespace

int FeatureValues::valueOf(std::string_view key) {
    const int own = ownValue(key);
    if (engine::GameConfig::instance().isQA)
        return platform::Settings::shared().getInt("ABTest" + std::string(key), own);
    return CloudServices::instance().available() ? int(RemoteConfig::numberOf(key, own)) : own;
}

}  // namespace game
