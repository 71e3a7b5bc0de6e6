// Two missions for which new levels are played: to collect pieces of the day's colour, and to make missiles.
// What a won level has brought goes through stages, and each that is full pays at once
// (game/CollectionMission.tsv).
#pragma once

#include "engine/board/of_level.h"
#include "engine/core/feature.h"
#include "engine/core/game_enum.h"
#include "engine/core/goods_item.h"
#include "engine/core/stored_value.h"

namespace game {

struct MissionLevelInfo {
    int level;  // the stage, from 1
    int count;
    std::vector<engine::GoodsItem> awards;
};

class CollectMissionData {
  public:
    using Feature = engine::GameEnum::Feature;
    static CollectMissionData& of(Feature mission);  // that of pieces for any other event

    const Feature mission;
    engine::Stored<int> stageNumber, stageItems;  // the stage, from 1, and what it has
    engine::Stored<int> periods, introduced;      // so many have begun; in which he was told of it last

    const std::vector<MissionLevelInfo>& stages() const;
    const MissionLevelInfo& stage(int level) const;  // the last one beyond
    bool isCompleted() const;
    void add(int items);
    void beginPeriod();
    void reset();
    bool isNew() const { return introduced < periods && stageNumber == 1 && stageItems == 0; }

    std::string_view icon() const;      // of what is collected
    std::string_view thing() const;     // the key of its name
    std::string goal(int count) const;  // "Make 3 missiles"
    // The name under which the running level's save keeps what it has brought.
    std::string_view inSave() const {
        return mission == Feature::collectJewelMission ? "missionPieces" : "missionMissiles";
    }

    // For the map: what it showed last, until the things of the last level have arrived, and rewards that the
    // player has already.
    struct Progress {
        int level = 1, count = 0;
    };
    Progress shown;
    bool arriving = false;
    std::vector<engine::GoodsItem> toShow;
    bool inChest = false;  // a stage had several
    int coinsToShow() const;

    // Red or green, by the weekday.
    static void setColor();

  private:
    CollectMissionData(Feature event, std::string_view levelKey, std::string_view countKey,
                       std::string_view periodsKey, std::string_view introducedKey);
};

// What the running level has brought them, by mission; it counts when the level is won.
struct MissionGains : engine::OfLevel<MissionGains> {
    std::map<CollectMissionData::Feature, int> items;
    static int& of(CollectMissionData::Feature mission) { return live().items[mission]; }
};

}  // namespace game
