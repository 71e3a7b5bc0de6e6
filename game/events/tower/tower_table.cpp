#include "game/events/tower/tower_table.h"

#include <algorithm>

#include "engine/core/table_file.h"
#include "game/events/crown_levels/crown_level_table.h"
#include "platform/base/log.h"
#include "platform/scene/content_check.h"
#include "platform/storage/files.h"
#include "tables/TowerAward_generated.h"
#include "tables/TowerLevel_generated.h"

namespace game {

using platform::concat;

namespace {

constexpr std::string_view levelTable = "GameData/TowerLevel.data", awardTable = "GameData/TowerAward.data";

const platform::ContentCheck check([](std::span<const platform::WrittenField>) {
    const platform::Files& files = platform::Files::shared();
    if (!files.hasApplicationFile(levelTable)) return;  // content without a game
    for (const TowerInfo& tower : TowerLevelTable::instance().towers()) {
        const auto fault = [&](size_t floor, std::string_view what) {
            platform::contentFault(
                "tables/game/TowerLevel.tsv", 0,
                concat("floor ", floor, " of the tower from level ", tower.minGameLevel, " on ", what));
        };
        for (size_t floor = 1; floor <= tower.floors.size(); ++floor) {
            const std::vector<TowerLevelInfo>& places = tower.floors[floor - 1];
            // Its window has room for these.
            if (places.size() != 3 && places.size() != 5) fault(floor, "hasn't 3 or 5 levels");
            if (towerAward(int(floor)).empty()) fault(floor, "has no chest in TowerAward.tsv");
            for (const TowerLevelInfo& place : places) {
                if (place.levelIds.empty()) fault(floor, "has a place without levels");
                for (const int level : place.levelIds)
                    if (!files.hasApplicationFile(concat("Levels/lev_", level, ".json")))
                        fault(floor, concat("has a level that doesn't exist: ", level));
                    else if (const std::string wrong = faultOfCrownMoves(level); !wrong.empty())
                        fault(floor, concat("has one without difficulties: ", wrong));
            }
        }
    }
});

}  // namespace

int TowerLevelInfo::drawLevel(const std::vector<int>& used, platform::Random& random) const {
    std::vector<int> left;
    std::ranges::copy_if(levelIds, std::back_inserter(left),
                         [&](int level) { return std::ranges::find(used, level) == used.end(); });
    if (left.empty()) {
        platform::logInfo("Can't find level unused for tower.");
        left = levelIds;
    }
    return left.empty() ? 0 : left[size_t(random.range(0, int(left.size())))];
}

const TowerLevelTable& TowerLevelTable::instance() {
    static const TowerLevelTable table = [] {
        TowerLevelTable made;
        made.load(engine::TableFile::read(levelTable));
        return made;
    }();
    return table;
}

void TowerLevelTable::load(const engine::TableFile& file) {
    struct Row {
        int level, floor, place;
        TowerLevelInfo info;
    };
    towers_.clear();
    std::vector<Row> rows = file.rows<TowerLevelListFlatBuf>([](const TowerLevelFlatBuf& row) {
        const std::string pool = engine::tableText(row.LevelPool());
        return Row{row.Level(),
                   row.Floor(),
                   row.LevelIndex(),
                   {levelIdsOf(pool), {row.EasyProb(), row.NormalProb(), row.HardProb()}}};
    });
    for (Row& row : rows) {
        auto tower = std::ranges::find(towers_, row.level, &TowerInfo::minGameLevel);
        if (tower == towers_.end())
            tower = towers_.insert(tower,
                                   {.minGameLevel = row.level, .index = int(towers_.size()), .floors = {}});
        // Floors and places follow one another; a place that comes again, or out of turn, is none.
        if (row.floor == int(tower->floors.size()) + 1) tower->floors.emplace_back();
        const bool ofLastFloor = row.floor > 0 && row.floor == int(tower->floors.size());
        if (ofLastFloor && row.place == int(tower->floors.back().size()) + 1)
            tower->floors.back().push_back(std::move(row.info));
        else
            platform::logError("The tower from level ", row.level, " on has a level out of turn: ", row.floor,
                               "-", row.place);
    }
}

const TowerInfo* TowerLevelTable::towerFor(int level) const {
    const TowerInfo* best = nullptr;
    for (const TowerInfo& tower : towers_)
        if (tower.minGameLevel <= level && (!best || tower.minGameLevel > best->minGameLevel)) best = &tower;
    return best;
}

const std::vector<engine::GoodsItem>& towerAward(int floor) {
    using Chest = std::pair<int, std::vector<engine::GoodsItem>>;
    static const std::vector<Chest> chests =
        engine::TableFile::read(awardTable).rows<TowerAwardListFlatBuf>([](const TowerAwardFlatBuf& row) {
            return Chest{row.Floor(), engine::tableAwards(row, TowerAwardFlatBuf::VT_AWARD1ID, 5)};
        });
    static const std::vector<engine::GoodsItem> nothing;
    const auto found = std::ranges::find(chests, floor, &Chest::first);
    return found == chests.end() ? nothing : found->second;
}

}  // namespace game
