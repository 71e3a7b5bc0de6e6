#include <algorithm>

#include "engine/core/table_file.h"
#include "game/events/snail_race/snail_race_table.h"
#include "game/events/snail_race/snail_tower.h"
#include "platform/base/log.h"
#include "platform/scene/content_check.h"
#include "platform/storage/files.h"
#include "tables/SnailRacing_generated.h"

namespace game {

namespace {

constexpr std::string_view tableFile = "GameData/SnailRacing.data";

const platform::ContentCheck check([](std::span<const platform::WrittenField>) {
    if (!platform::Files::shared().hasApplicationFile(tableFile)) return;  // content without a game
    const auto fault = [](const SnailRaceInfo& race, std::string_view what) {
        platform::contentFault("tables/game/SnailRacing.tsv", 0,
                               platform::concat("the race from level ", race.level, " on ", what));
    };
    for (const SnailRaceInfo& race : SnailRaceTable::instance().races()) {
        if (race.floors.size() != SnailTower::platforms) fault(race, "hasn't as many platforms as the tower");
        for (const SnailRaceFloorInfo& floor : race.floors) {
            if (floor.maxCount <= floor.minCount) fault(race, "has a platform that isn't above the last one");
            if (floor.awards.empty()) fault(race, "has an empty chest");
        }
    }
});

}  // namespace

const SnailRaceFloorInfo* SnailRaceInfo::floorAhead(int count) const {
    const auto found = std::ranges::find_if(floors, [=](const SnailRaceFloorInfo& floor) {
        return floor.minCount <= count && count < floor.maxCount;
    });
    return found == floors.end() ? nullptr : &*found;
}

const SnailRaceFloorInfo* SnailRaceInfo::floorOfPlatform(int platformIndex) const {
    const auto found = std::ranges::find(floors, platformIndex, &SnailRaceFloorInfo::platformIndex);
    return found == floors.end() ? nullptr : &*found;
}

const SnailRaceTable& SnailRaceTable::instance() {
    static const SnailRaceTable table = [] {
        SnailRaceTable made;
        made.load(engine::TableFile::read(tableFile));
        return made;
    }();
    return table;
}

void SnailRaceTable::load(const engine::TableFile& file) {
    races_.clear();
    struct Row {
        int level;
        SnailRaceFloorInfo floor;
    };
    std::vector<Row> rows = file.rows<SnailRacingListFlatBuf>([](const SnailRacingFlatBuf& row) {
        SnailRaceFloorInfo floor;
        floor.maxCount = row.Floor();
        floor.awards = engine::tableAwards(row, SnailRacingFlatBuf::VT_AWARD1ID, 5);
        return Row{row.Level(), floor};
    });
    for (Row& row : rows) {
        auto race = std::ranges::find(races_, row.level, &SnailRaceInfo::level);
        if (race == races_.end())
            race = races_.insert(race, {.index = int(races_.size()), .level = row.level, .floors = {}});
        row.floor.platformIndex = int(race->floors.size());
        row.floor.minCount = race->maxCount;
        race->maxCount = std::max(race->maxCount, row.floor.maxCount);
        race->floors.push_back(std::move(row.floor));
    }
}

const SnailRaceInfo* SnailRaceTable::find(int index) const {
    if (races_.empty()) return nullptr;
    return index >= 0 && index < int(races_.size()) ? &races_[size_t(index)] : &races_.back();
}

const SnailRaceInfo* SnailRaceTable::raceFor(int level) const {
    const SnailRaceInfo* best = nullptr;
    for (const SnailRaceInfo& race : races_)
        if (race.level <= level && (!best || race.level > best->level)) best = &race;
    return best;
}

}  // namespace game
