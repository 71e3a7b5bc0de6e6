#include <algorithm>

#include "engine/core/vavara_zodada_data.h"

namespace engine {

namespace {

std::string keyOf(int level, std::string_view what) { return "level" + std::to_string(level).append(what); }

constexpr std::string_view scoreKey = "-score";
constexpr std::string_view starsKey = "-stars";

}  // namespace

VavaraZodadaData::LevelStatisticsInfo VavaraZodadaData::GetLevelStatistics(int level) const {
    const Settings& settings = Settings::shared();
    if (settings.has(keyOf(level, starsKey)))
        return {std::clamp(settings.getInt(keyOf(level, starsKey)), 0, 3),
                std::max(settings.getInt(keyOf(level, scoreKey)), 0)};
    if (level < openedLevel) return {3, 10000};
    return {};
}

int VavaraZodadaData::SaveLevelStatistics(int level, int score, int star, bool firstPass) {
    const bool none = firstPass && !Settings::shared().has(keyOf(level, starsKey));
    const LevelStatisticsInfo before = none ? LevelStatisticsInfo() : GetLevelStatistics(level);
    SetLevelStatistics(level, {std::max(star, before.star), std::max(score, before.score)});
    return before.star;
}

void VavaraZodadaData::SetLevelStatistics(int level, const LevelStatisticsInfo& result) {
    Settings::shared().setInt(keyOf(level, scoreKey), result.score);
    Settings::shared().setInt(keyOf(level, starsKey), result.star);
}

void VavaraZodadaData::forgetLevelResults() {
    const int last = std::max<int>(openedLevel, Settings::shared().getInt("max_level_key")) + 1;
    for (int level = 1; level <= last; ++level)
        for (std::string_view key : {scoreKey, starsKey}) Settings::shared().remove(keyOf(level, key));
}

int VavaraZodadaData::StarAllNumber() const {
    int stars = 0;
    for (int level = 1; level <= openedLevel; ++level) stars += GetLevelStar(level);
    return stars;
}

}  // namespace engine
