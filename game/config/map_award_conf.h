// What the map gives for progress: star chests (game/StaraWard.tsv), moons (game/MoonWard.tsv), buildings
// (game/ConstructAward.tsv), and the gift for a player who comes back (game/OldPlayerReturns.tsv).
#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/game_item.h"
#include "engine/core/ordered_map.h"

namespace engine {
class TableFile;
}

namespace game {

struct StarAwardInfo {
    int id;              // place in the table, from 0
    uint32_t starCount;  // stars of all levels together at which the chest opens
    std::vector<engine::GameItemConf> awardItemList;
};

class StarAwardConfMan {
  public:
    void Load(const engine::TableFile& file);
    const StarAwardInfo* GetInfo(int index) const;
    // The first chest that needs more stars, or the last one; -1 when there are none.
    int GetCurrentIndex(int num) const;
    // Chests that `haveNum` stars open, of those that need `getStarNum` or more.
    int GetCanGetAwardCount(int haveNum, uint32_t getStarNum) const;

  private:
    std::vector<StarAwardInfo> _dict;
};

struct MoonAwardInfo {
    int id;
    int moonCount;
    std::vector<engine::GameItemConf> awardItemList;
};

class MoonAwardConfMan {
  public:
    void Load(const engine::TableFile& file);
    const MoonAwardInfo* GetInfo(int index) const;  // by place, from 0
    std::vector<int> GetReachedIdList(int moonCount) const;
    std::vector<MoonAwardInfo> GetReachedMoonAwardList(int moonCount) const;
    int GetJustReachedId(int moonCount) const;  // -1 for none

  private:
    std::vector<MoonAwardInfo> _dict;
};

struct ConstructAwardConf {
    int MapId;
    std::vector<engine::GameItemConf> awardInfo;  // one for each of the five buildings, also an empty one
};

class ConstructAwardConfMan {
  public:
    void Load(const engine::TableFile& file);
    const std::vector<engine::GameItemConf>* GetInfo(int index) const;  // of a map page, from 1
    // Remembers the award of tryGetConAwardLevelId as taken.
    void SaveGetConAward() const;

    bool NeedShowConstructEffect = false;  // a new level was won, and the map hasn't shown what that builds
    int tryGetConAwardLevelId = -1;        // level of the building whose award is being taken

  private:
    engine::OrderedMap<int, ConstructAwardConf> _dict;
};

struct OldPlayerReturnsConf {
    std::vector<engine::GameItemConf> rewardList;
};

class OldPlayerReturnsConfMan {
  public:
    void Load(const engine::TableFile& file);
    std::vector<OldPlayerReturnsConf> oldPlayerReturnsConfList;
};

}  // namespace game
