#include "game/events/hard_road/hard_levels.h"

#include <algorithm>
#include <utility>

#include "engine/core/event_system.h"
#include "engine/core/output_type.h"
#include "engine/core/vavara_zodada_data.h"
#include "game/config/config_manager.h"
#include "game/home/gift_control.h"
#include "platform/base/log.h"
#include "platform/storage/settings.h"

namespace game::HardLevels {

using namespace platform;

namespace {

engine::VavaraZodadaData& player() { return engine::VavaraZodadaData::Instance(); }
std::string starKey(int level) { return concat("hardlevel_star_", level); }
std::string boxKey(const HardLevelConf& road) { return concat("hardlevel_get_", road.id); }

int wonLevel = 0;  // that the map hasn't shown yet

}  // namespace

const HardLevelConf* roadOf(int level) {
    for (const HardLevelConf& road : ConfigManager::Instance().hardLevelConfMan.rows())
        if (std::ranges::find(road.levels, level) != road.levels.end()) return &road;
    return nullptr;
}

bool isOpen(const HardLevelConf& road) { return player().openedLevel >= road.openlevel; }

int stars(int level) { return std::clamp(Settings::shared().getInt(starKey(level)), 0, 3); }

int passed(const HardLevelConf& road) {
    return int(std::ranges::find(road.levels, 0, stars) - road.levels.begin());
}

bool isGet(const HardLevelConf& road) { return Settings::shared().getInt(boxKey(road)) == 1; }

void choose(int level) {
    const HardLevelConf* road = roadOf(level);
    player().HardLevelId = road ? level : 0;
    player().HardLevelName =
        road ? concat(road->id, "-", std::ranges::find(road->levels, level) - road->levels.begin() + 1) : "";
    player().HardLevelStar = road ? stars(level) : 0;
}

void win(int level, int count) {
    if (!roadOf(level)) return;
    Settings::shared().setInt(starKey(level), std::max(stars(level), count));
    wonLevel = level;
}

const HardLevelConf* justWon() { return roadOf(std::exchange(wonLevel, 0)); }

bool takeBox(const HardLevelConf& road) {
    if (isGet(road) || passed(road) < int(road.levels.size())) return false;
    Settings::shared().setInt(boxKey(road), 1);
    engine::EventSystem::Instance().PushEvent("EVENT_UPDATE_HARD_LEVEL");
    GiftControl::Give(
        {.window = rewardChest, .goods = road.award, .source = engine::GameEnum::OutputType::level});
    return true;
}

}  // namespace game::HardLevels
